import { ref } from 'vue'
import type { SearchKeyword } from '@/contract/host'
import { addSearchKeywords, clearSearchTermList, deleteItem, getSearchHistory } from '@/ui/core/host/search-words'

/** A user's search words of one kind, kept by the host, newest first. Outside the host there are none. */
export function useHostHistory(kind: string) {
  const words = ref<SearchKeyword[]>([])

  async function after(change?: Promise<unknown>) {
    try {
      await change
      words.value = (await getSearchHistory(kind)).data
    } catch {
      // The list stays as it was loaded last.
    }
  }

  return {
    words,
    load: () => after(),
    add: (word: Omit<SearchKeyword, 'id'>) => after(addSearchKeywords(kind, { ...word, id: Date.now() })),
    remove: (id: number) => after(deleteItem(kind, id)),
    clear: () => after(clearSearchTermList(kind)),
  }
}
