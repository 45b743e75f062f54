import type { SearchKeyword, UserDataAnswer } from '@/contract/host'
import { useUserStore } from '../stores/user'

/* What each user has searched for, by kind. The host keeps it, so a browser has none. */

type Answer = Promise<UserDataAnswer<SearchKeyword[]>>

const keyOf = (type: string) => `${useUserStore().userId}_SEARCH_HISTORY_${type}`

export async function addSearchKeywords(type: string, value: SearchKeyword): Promise<void> {
  await window.host?.invoke('controller.userData.addSearchKeywords', { key: keyOf(type), value })
}

/** Newest first. */
export async function getSearchHistory(type: string): Answer {
  return await window.host?.invoke('controller.userData.findSearchKeywordList', { key: keyOf(type) }) ?? { status: 0, data: [], message: 'success' }
}

export async function clearSearchTermList(type: string): Promise<void> {
  await window.host?.invoke('controller.userData.deleteAllHistory', { key: keyOf(type) })
}

export async function deleteItem(type: string, id: number): Promise<void> {
  await window.host?.invoke('controller.userData.deleteItem', { key: keyOf(type), id })
}
