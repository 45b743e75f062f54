import { createGlobalState } from '@vueuse/core'
import dayjs from 'dayjs'
import { computed, ref, watch } from 'vue'
import type { Memo, MemoChange, MemoItem } from '@/contract/platform/memos'
import { getMemoList, updateMemo } from '@/ui/core/api/memos'
import { succeeded } from '@/ui/core/request/request'
import { useUserStore } from '@/ui/core/stores/user'

/** The user's memos. What changes in the open one waits until another one is opened or the dialog closes. */
export const useMemoHook = createGlobalState(() => {
  const tableList = ref<Memo[]>([])
  /** -1 until the first answer. */
  const total = ref(-1)
  /** Place of the open memo in the list. */
  const activeNum = ref(0)
  const momeDetail = ref<Memo>()
  const loading = ref(false)
  let nextPage = 1
  let saved = ''

  watch(() => useUserStore().isLogin, restart)

  const itemsOf = (status: MemoItem['competeStatus']) => momeDetail.value?.memoContentList.filter(item => item.competeStatus === status) ?? []
  const incompleteTasks = computed({ get: () => itemsOf(2), set: items => setItems([...items, ...itemsOf(1)]) })
  const completedTasks = computed({ get: () => itemsOf(1), set: items => setItems([...itemsOf(2), ...items]) })

  function setItems(items: MemoItem[]) {
    if (momeDetail.value) momeDetail.value.memoContentList = items
  }

  function restart() {
    tableList.value = []
    total.value = -1
    nextPage = 1
    momeDetail.value = undefined
    loading.value = false
  }

  async function loadPage(): Promise<void> {
    if (loading.value || tableList.value.length === total.value) return
    loading.value = true
    const list = tableList.value
    const reply = await getMemoList({ pageNum: nextPage }).catch(() => undefined)
    // The list has begun anew.
    if (list !== tableList.value) return
    loading.value = false
    if (!reply) return
    list.push(...reply.data.list.map(prepared))
    total.value = reply.data.total
    if (nextPage++ === 1) open(Math.min(activeNum.value, list.length - 1))
  }

  function open(index: number) {
    activeNum.value = Math.max(index, 0)
    momeDetail.value = tableList.value[index]
    saved = contentOf(momeDetail.value)
  }

  /** Of several clicks while the open memo is being saved the last one counts. */
  let wanted = 0
  async function handleSelectMemo(index: number): Promise<void> {
    wanted = index
    if (await updateData() && wanted === index) open(index)
  }

  /** Tells whether nothing is left to save. */
  async function updateData(): Promise<boolean> {
    const memo = momeDetail.value
    const content = contentOf(memo)
    if (!memo || content === saved) return true
    const { memoId, memoTitle, memoContentList } = memo
    if (!await accepted(updateMemo({ memoId, memoTitle, memoContentList }))) return false
    saved = content
    memo.updateTime = dayjs().format('YYYY-MM-DD HH:mm:ss')
    return true
  }

  const create = () => change({ memoTitle: '新建列表' })
  const remove = ({ memoId }: Memo) => change({ memoId, dataStatus: 0 })

  /** Changes which memos there are, one at a time. */
  let changing = false
  async function change(request: MemoChange): Promise<void> {
    if (changing) return
    changing = true
    // What is to be deleted needs no saving.
    const ready = request.memoId === momeDetail.value?.memoId || await updateData()
    const done = ready && await accepted(updateMemo(request))
    changing = false
    if (!done) return
    restart()
    await loadPage()
  }

  return {
    tableList, total, activeNum, momeDetail, loading, incompleteTasks, completedTasks,
    loadPage, handleSelectMemo, updateData, create, remove,
  }
})

/** Items are told apart by numbers, which older memos lack. */
function prepared(memo: Memo): Memo {
  return { ...memo, memoContentList: memo.memoContentList.map((item, index) => ({ ...item, id: item.id ?? index + 1, readonly: true })) }
}

const contentOf = (memo?: Memo) => JSON.stringify([memo?.memoTitle, memo?.memoContentList])

/** The request layer tells the user of a refusal. */
const accepted = (change: ReturnType<typeof updateMemo>) => change.then(succeeded, () => false)
