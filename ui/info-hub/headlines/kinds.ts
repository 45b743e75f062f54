import type { HeadlineQuery, HeadlineType } from '@/contract/platform/headlines'
import { HEADLINES_HOTSPOT, HEADLINES_NEWS, HEADLINES_POLICY, HEADLINES_STATUTE } from '@/ui/core/constants/content'

/** 1 newest first, 2 most read first; empty for both together. */
export type Sort = NonNullable<HeadlineQuery['sort']>

export interface HeadlineKind {
  /** The kind's code, which is also the value of its tab. */
  value: HeadlineType
  label: string
  /** The order of the headlines when the kind is opened. */
  sort: Sort
  /** The orders that the user can choose from. */
  sorts?: { label: string, value: Sort }[]
}

const newest = { label: '最新', value: 1 } as const
const mostRead = { label: '最热', value: 2 } as const

export const ARCHITECTURAL_NEWS: HeadlineKind = { value: HEADLINES_NEWS, label: '建筑新闻', sort: 1 }
export const ARCHITECTURAL_HOTSPOTS: HeadlineKind = { value: HEADLINES_HOTSPOT, label: '建筑热点', sort: 1 }
export const POLICIES_AND_REGULATIONS: HeadlineKind = { value: HEADLINES_STATUTE, label: '政策法规', sort: '', sorts: [{ label: '综合', value: '' }, newest, mostRead] }
export const POLICY_INTERPRETATION: HeadlineKind = { value: HEADLINES_POLICY, label: '政策解读', sort: 1, sorts: [newest, mostRead] }

export const headlineKinds = [ARCHITECTURAL_NEWS, ARCHITECTURAL_HOTSPOTS, POLICIES_AND_REGULATIONS, POLICY_INTERPRETATION]
