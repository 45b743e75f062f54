import { ref } from 'vue'
import type { MessageKind, MessageQuery } from '@/contract/platform/messages'
import { getUserMsgRcd } from '@/ui/core/api/messages'
import { DEFAULT_PAGE_SIZE } from '@/ui/core/constants/lists'
import { useGrowingList } from '@/ui/kit/loading/useGrowingList'

/** Messages of one kind, newest first. */
export function useMessageList(criteria: () => MessageQuery = () => ({})) {
  const kind = ref<MessageKind>()
  const list = useGrowingList({
    request: pageNum => getUserMsgRcd({ pageNum, pageSize: DEFAULT_PAGE_SIZE, pageNeedCount: true, srcType: kind.value, hasMsgCtt: true, ...criteria() }),
    id: 'rcdId',
  })

  /** Answers whether the first page has arrived and is still wanted. */
  function search(srcType = kind.value): Promise<boolean> {
    kind.value = srcType
    return list.restart()
  }

  return { kind, list, search }
}
