import { APP_ID } from '../settings'
import { localEntry } from './local'

/** An item is a word or a record; the same JSON text means the same item. */
const histories = {
  bid: localEntry<unknown[]>(`${APP_ID}_tencentSearchHistory`),
  resource: localEntry<unknown[]>(`${APP_ID}_resourceSearchHistory`),
  headlines: localEntry<unknown[]>(`${APP_ID}_headlinesSearchHistory`),
}

export type HistoryKind = keyof typeof histories

export const MAX_LENGTH = 10

/** The list as it is stored, oldest first. */
export function storedHistory(kind: HistoryKind) {
  return histories[kind]
}

/** Newest first. */
export function getSearchHistory(kind: HistoryKind): unknown[] {
  const stored = histories[kind].get()
  if (!stored) emptySearchHistory(kind)
  return stored?.toReversed() ?? []
}

export function emptySearchHistory(kind: HistoryKind): void {
  histories[kind].set([])
}

/** Returns what is left, oldest first. */
export function eliminateSearchHistory(kind: HistoryKind, item: unknown): unknown[] {
  const stored = histories[kind].get() ?? []
  const place = stored.findIndex(each => JSON.stringify(each) === JSON.stringify(item))
  const rest = stored.filter((_each, index) => index !== place)
  histories[kind].set(rest)
  return rest
}
