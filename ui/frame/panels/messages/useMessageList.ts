import { computed, ref } from 'vue'
import type { Message, MessageKind, MessageQuery } from '@/contract/platform/messages'
import { getUserMsgRcd } from '@/ui/core/api/messages'
import { DEFAULT_PAGE_SIZE } from '@/ui/core/constants/lists'
import { useLatest } from '@/ui/kit/useLatest'

/** Messages of one kind, newest first, loaded further as the user scrolls. */
export function useMessageList(criteria: () => MessageQuery = () => ({})) {
  const latest = useLatest()
  const kind = ref<MessageKind>()
  const tableData = ref<Message[]>([])
  /** After a failure nothing more is loaded until the user asks anew. */
  const state = ref<'loading' | 'failed' | 'more' | 'finished'>('loading')
  let pageNum = 0

  /** Answers whether the page has arrived and is still wanted. */
  async function load(): Promise<boolean> {
    state.value = 'loading'
    pageNum++
    try {
      const query = { pageNum, pageSize: DEFAULT_PAGE_SIZE, pageNeedCount: true, srcType: kind.value, hasMsgCtt: true, ...criteria() }
      const reply = await latest(getUserMsgRcd(query))
      if (!reply) return false
      const { list, total } = reply.data
      // A message that came meanwhile has moved the last one shown to this page.
      tableData.value.push(...list.filter(({ rcdId }) => !tableData.value.some(row => row.rcdId === rcdId)))
      state.value = list.length && tableData.value.length < total ? 'more' : 'finished'
      return true
    } catch {
      state.value = 'failed'
      return false
    }
  }

  function search(srcType = kind.value): Promise<boolean> {
    kind.value = srcType
    tableData.value = []
    pageNum = 0
    return load()
  }

  function next(): void {
    if (state.value === 'more') void load()
  }

  const wall = computed(() => ({
    tableData: tableData.value,
    loading: state.value === 'loading',
    failed: state.value === 'failed',
    finished: state.value === 'finished',
  }))
  return { kind, wall, search, next }
}
