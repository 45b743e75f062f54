import type { FillData } from '@/contract/documents/fill-data'
import { blocks, type Block } from './blocks'
import { isFilled } from './isFilled'

export interface CompletionStatus {
  complete: number
  incomplete: number
  total: number
}

/** The fields of a section that count for how complete the bid's data is. */
function countedFields({ take, uncounted = [] }: Block): (keyof FillData)[] {
  return (Object.keys(take({})) as (keyof FillData)[]).filter(field => !uncounted.includes(field))
}

const counted = blocks.map(countedFields)

export function completionOf(fill: FillData): CompletionStatus {
  const fields = counted.flat()
  const complete = fields.filter(field => isFilled(fill[field])).length
  return { complete, incomplete: fields.length - complete, total: fields.length }
}

/** The index of the first section that lacks something; -1 if none does. */
export function firstIncomplete(fill: FillData): number {
  return counted.findIndex(fields => fields.some(field => !isFilled(fill[field])))
}
