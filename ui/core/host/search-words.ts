import type { SearchKeyword, UserDataAnswer } from '@/contract/host'
import { useUserStore } from '../stores/user'

/* What each user has searched for, by kind. The host keeps it, so in a browser nothing is kept. */

const keyOf = (type: string) => `${useUserStore().userId}_SEARCH_HISTORY_${type}`

/** Newest first. */
export async function getSearchHistory(type: string): Promise<UserDataAnswer<SearchKeyword[]>> {
  return await window.host?.invoke('controller.userData.findSearchKeywordList', { key: keyOf(type) }) ?? { status: 0, data: [], message: 'success' }
}

export const addSearchKeywords = async (type: string, value: SearchKeyword) =>
  window.host?.invoke('controller.userData.addSearchKeywords', { key: keyOf(type), value })

export const clearSearchTermList = async (type: string) =>
  window.host?.invoke('controller.userData.deleteAllHistory', { key: keyOf(type) })

export const deleteItem = async (type: string, id: number) =>
  window.host?.invoke('controller.userData.deleteItem', { key: keyOf(type), id })
