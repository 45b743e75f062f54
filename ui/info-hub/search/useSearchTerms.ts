/*
 * Keeps a reactive copy of the stored search words of one kind. The storage decides: each change
 * is written there first, and then the whole list is read back, so the copy is never edited by
 * itself.
 */
import { shallowRef } from 'vue'
import { atEachShowing } from '@/ui/core/page'
import { eliminateSearchHistory, emptySearchHistory, getSearchHistory, type HistoryKind } from '@/ui/core/storage/search-history'
import { setSearchHistory } from '@/ui/kit/search-box/setSearchHistory'

/** The words that were searched for on this computer, newest first. Other pages add to them, too. */
export function useSearchTerms(kind: HistoryKind) {
  const wordHistory = shallowRef<string[]>([])

  function getSearchTerms() {
    // Drops stored entries that aren't strings, since the type promises strings: `['a', null]`
    // becomes `['a']`.
    wordHistory.value = getSearchHistory(kind).filter(word => typeof word === 'string')
  }

  function setSearchTerms(word: string) {
    setSearchHistory(kind, word)
    getSearchTerms()
  }

  function clearSearchTerms() {
    emptySearchHistory(kind)
    getSearchTerms()
  }

  function clearIndividualWords(word: string) {
    eliminateSearchHistory(kind, word)
    getSearchTerms()
  }

  atEachShowing(getSearchTerms)

  return { wordHistory, getSearchTerms, setSearchTerms, clearSearchTerms, clearIndividualWords }
}
