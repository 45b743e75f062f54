import type { Paged, Paging } from '@/contract/envelope'
import type { Incoming } from './gateway'
import { number, text } from './read'

/** Text as searches compare it: letters, digits and brackets are the same in full and half width, large and small. */
export function comparable(text: string): string {
  return text.normalize('NFKC').toLowerCase()
}

/** Text filters find the text anywhere in the field; an empty one does not filter. */
export function contains(field: unknown, wanted: unknown): boolean {
  const word = text(wanted).trim()
  return !word || comparable(String(field ?? '')).includes(comparable(word))
}

/** Ids and codes match when their text is equal. */
export function equals(field: unknown, wanted: unknown): boolean {
  const value = text(wanted)
  return !value || String(field ?? '') === value
}

/** Both ends count. If the upper end is a day, that whole day does. */
export function within(field: string | undefined, from: unknown, to: unknown): boolean {
  const [first, last] = [text(from), text(to)]
  if (!first && !last) return true
  if (!field) return false
  return (!first || field >= first) && (!last || field.slice(0, last.length) <= last)
}

/** Newest first; among those of the same time, the one made last. */
export function newestFirst<Row>(rows: Row[], time: (row: Row) => string | undefined): Row[] {
  return rows.map((row, index) => ({ row, index, at: time(row) ?? '' }))
    .sort((a, b) => (a.at < b.at ? 1 : a.at > b.at ? -1 : b.index - a.index))
    .map(({ row }) => row)
}

/** One page, in the order given or in the one that the request asks for. Without `pageSize` it holds `size` rows. */
export function page<Row extends object, Shown = Row>(
  rows: readonly Row[],
  request: Incoming<Paging>,
  show: (row: Row) => Shown = row => row as unknown as Shown,
  size = Infinity,
): Paged<Shown> {
  const sorted = sortBy(rows, text(request.sortField), text(request.sortOrder))
  const length = Math.max(1, number(request.pageSize) ?? size)
  const from = (Math.max(1, number(request.pageNum) ?? 1) - 1) * length || 0
  return { list: sorted.slice(from, from + length).map(show), total: rows.length }
}

function sortBy<Row extends object>(rows: readonly Row[], field: string, order: string): readonly Row[] {
  if (!field) return rows
  const value = (row: Row) => (row as Record<string, unknown>)[field] as string | number | undefined
  const direction = order.startsWith('desc') ? -1 : 1
  return [...rows].sort((a, b) => {
    const [left, right] = [value(a), value(b)]
    if (left === right) return 0
    if (left === undefined || left === null) return 1
    if (right === undefined || right === null) return -1
    return left < right ? -direction : direction
  })
}
