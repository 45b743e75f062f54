/*
 * Joins a chosen message kind and the caller's criteria into the question of a growing list, which
 * is fetched page by page.
 */
import { ref } from 'vue'
import type { MessageKind, MessageQuery } from '@/contract/platform/messages'
import { getUserMsgRcd } from '@/ui/core/api/messages'
import { DEFAULT_PAGE_SIZE } from '@/ui/core/constants/lists'
import { useGrowingList } from '@/ui/kit/loading/useGrowingList'

/** Messages of one kind, newest first. */
export function useMessageList(criteria: () => MessageQuery = () => ({})) {
  const kind = ref<MessageKind>()
  const list = useGrowingList({
    question: () => ({ srcType: kind.value, hasMsgCtt: true, ...criteria() }),
    request: (pageNum, question) => getUserMsgRcd({ pageNum, pageSize: DEFAULT_PAGE_SIZE, pageNeedCount: true, ...question }),
    id: 'rcdId',
  })

  // Without an argument, or with undefined, the present kind stays. It is set before the restart
  // because the question reads it.
  function search(srcType = kind.value): void {
    kind.value = srcType
    void list.restart()
  }

  return { kind, list, search }
}
