import type { NoticeKind, NoticeType } from '@/contract/tenders/notices'
import { found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Service } from '../service'
import type { TenderNotice, TenderSection } from './records'

export const noticeTypeNames: Record<NoticeType, string> = { 3: '招标公告', 5: '变更公告', 11: '中标公告', 9: '开标' }

/** A notice with the section that it is about. */
export interface Published {
  section: Stored<TenderSection>
  notice: TenderNotice
}

export interface Leading extends Published {
  kind: NoticeKind
}

/** The section, once something is published about it. */
export function sectionOf({ store, clock }: Service, projSecId: unknown): Stored<TenderSection> | undefined {
  const section = store.sections.get(projSecId)
  return section && section.notices[0].noticeTime <= clock.text() ? section : undefined
}

export function foundSection(service: Service, projSecId: unknown): Stored<TenderSection> {
  return found(sectionOf(service, projSecId), '标讯不存在或已删除')
}

/** What is published about the section by now, newest first. */
export function noticesOf(section: Stored<TenderSection>, now: string): TenderNotice[] {
  return section.notices.filter(notice => notice.noticeTime <= now).reverse()
}

/**
 * The section as stars, footprints and the robot show it: by its award notice, before that by the tender notice. Nothing
 * before the section is published.
 */
export function leading(section: Stored<TenderSection>, now: string): Leading | undefined {
  if (section.notices[0].noticeTime > now) return undefined
  const award = section.notices.findLast(notice => notice.noticeType === '11' && notice.noticeTime <= now)
  return award ? { section, notice: award, kind: 5 } : { section, notice: section.notices[0], kind: 1 }
}

/** Everything published by now. */
export function published({ store, clock }: Service): Published[] {
  const now = clock.text()
  const entries: Published[] = []
  for (const section of store.sections.all())
    for (const notice of section.notices) if (notice.noticeTime <= now) entries.push({ section, notice })
  return entries
}

export interface Award {
  winnerEntId: number
  ownerName: string
  agencyName: string
  /** In 万元. */
  amount: number
}

/** Who won what from whom, one entry for each award notice. */
export function awards(service: Service): Award[] {
  return published(service).flatMap(({ section, notice }) =>
    notice.noticeType === '11' && section.winnerEntId !== undefined
      ? { winnerEntId: section.winnerEntId, ownerName: section.ownerName, agencyName: section.agencyName, amount: section.bidAwardAmt ?? 0 }
      : [])
}
