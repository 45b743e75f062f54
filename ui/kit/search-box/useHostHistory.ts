import type { SearchKeyword } from '@/contract/host'
import { useUserStore } from '@/ui/core/stores/user'
import { ref } from 'vue'

/** A user's search words of one kind, kept by the host, newest first. Outside the host there are none. */
export function useHostHistory(kind: string) {
  const words = ref<SearchKeyword[]>([])
  const key = `${useUserStore().userId}_SEARCH_HISTORY_${kind}`

  async function after(change?: Promise<unknown>) {
    try {
      await change
      words.value = (await window.host?.invoke('controller.userData.findSearchKeywordList', { key }))?.data ?? []
    } catch {
      // The list stays as it was loaded last.
    }
  }

  return {
    words,
    load: () => after(),
    add: (value: Omit<SearchKeyword, 'id'>) =>
      after(window.host?.invoke('controller.userData.addSearchKeywords', { key, value: { ...value, id: Date.now() } })),
    remove: (id: number) => after(window.host?.invoke('controller.userData.deleteItem', { key, id })),
    clear: () => after(window.host?.invoke('controller.userData.deleteAllHistory', { key })),
  }
}
