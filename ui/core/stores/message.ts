/*
 * Keeps the unread counts shown on the message tabs and has messages marked as read by the
 * service. Counting, reading and a change of user all raise one shared number. A count writes to
 * the tabs only if that number is still the one it started with, so a late answer can't bring back
 * old counts.
 */
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import type { MessageKind } from '@/contract/platform/messages'
import { getUnreadQuantity, getUserMsgAndReadAll } from '../api/messages'
import { MESSAGE_ACTIVITY, MESSAGE_SERVICE, MESSAGE_SYSTEM, MESSAGE_TEAM } from '../constants/messages'
import { dataOf, succeeded } from '../request/request'
import { ownedState } from './owned'

interface MessageTab {
  label: string
  value: MessageKind
  unread: number
}

export const useMessageStore = defineStore('message', () => {
  const tabs = ref<MessageTab[]>([
    { label: '系统消息', value: MESSAGE_SYSTEM, unread: 0 },
    { label: '服务通知', value: MESSAGE_SERVICE, unread: 0 },
    { label: '活动通知', value: MESSAGE_ACTIVITY, unread: 0 },
    { label: '团队通知', value: MESSAGE_TEAM, unread: 0 },
  ])
  const unread = computed(() => tabs.value.some(tab => tab.unread > 0))

  /** Goes up when messages are read, too: a count that was on its way then still has them as unread, and is dropped. */
  let newestCount = 0
  // The counts belong to one user and must not be shown to the next.
  ownedState(forgetUnread)

  async function detectUnreadMessages(): Promise<Record<MessageKind, number>> {
    const mine = ++newestCount
    const list = dataOf(await getUnreadQuantity())?.list
    // Kinds missing from the answer, or an answer without data, give 0, so the tabs don't keep an
    // earlier count.
    const counts = { sys: 0, serv: 0, act: 0, team: 0 }
    for (const { srcType, unReadCnt } of list ?? []) if (unReadCnt > 0) counts[srcType] = unReadCnt
    // If counts 1 and 2 are on their way and 2 is answered first, 1 no longer equals newestCount
    // and is not shown. Its caller still receives the numbers.
    if (mine === newestCount) for (const tab of tabs.value) tab.unread = counts[tab.value]
    return counts
  }

  function forgetUnread(): void {
    newestCount++
    for (const tab of tabs.value) tab.unread = 0
  }

  async function confirmReceipt(): Promise<void> {
    if (!succeeded(await getUserMsgAndReadAll({ markType: 2 }))) return
    forgetUnread()
    ElMessage.success('操作成功')
  }

  /** The service marks everything read; the other tabs follow with the next count. */
  async function clearByColumn(kind: MessageKind): Promise<void> {
    const tab = tabs.value.find(each => each.value === kind)
    // A tab without unread messages sends no request, and a refusal leaves its count as it is.
    if (tab?.unread && succeeded(await getUserMsgAndReadAll({ markType: 2 }))) {
      newestCount++
      tab.unread = 0
    }
  }

  return { tabs, unread, detectUnreadMessages, forgetUnread, confirmReceipt, clearByColumn }
})
