import { isEqual } from 'lodash-es'
import { MAX_LENGTH, storedHistory, type HistoryKind } from '@/ui/core/storage/search-history'

/** Remembers what was searched for, on this computer. What is in the history already keeps its place. */
export function setSearchHistory(kind: HistoryKind, word: unknown): void {
  const history = storedHistory(kind)
  const words = history.get() ?? []
  if (!words.some(each => isEqual(each, word))) history.set([...words, word].slice(-MAX_LENGTH))
}
