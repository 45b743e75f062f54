import { createGlobalState } from '@vueuse/core'
import dayjs from 'dayjs'
import { computed, ref, toRefs, watch } from 'vue'
import type { Memo, MemoChange, MemoItem } from '@/contract/platform/memos'
import { getMemoList, updateMemo } from '@/ui/core/api/memos'
import { beforeClosing } from '@/ui/core/host/window'
import { RequestError } from '@/ui/core/request/errors'
import { succeeded } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import { useGrowingList } from '@/ui/kit/loading/useGrowingList'

/** The user's memos. Changes to the open one are sent when another one is opened, or the dialog or the window is left. */
export const useMemoHook = createGlobalState(() => {
  const list = useGrowingList({ request: pageNum => getMemoList({ pageNum }), id: 'memoId', prepare: page => page.map(prepared) })
  const { rows: tableList, total } = toRefs(list)
  /** Place of the open memo in the list. */
  const activeNum = ref(0)
  const momeDetail = ref<Memo>()
  /** The memo that is opened again once the list has been read anew, and what was last saved of it. */
  let last: Memo | undefined
  let saved = ''
  /** What was sent last: the service may have saved it, though its answer was lost. */
  let sent = ''
  /** Whether the memos are to be read anew at the next saving, also where nothing was written here. */
  let isOld = false
  let saving = Promise.resolve(true)

  ownedState(() => {
    list.clear()
    typed.value = ''
    last = undefined
    saving = Promise.resolve(true)
  })
  watch(() => tableList.value.length, (now) => {
    if (!now) momeDetail.value = undefined
    else if (!momeDetail.value) openAgain()
  }, { flush: 'sync' })

  /** Opens the memo that was open before; if there was none, the one at the same place of the list. */
  function openAgain() {
    const place = last === undefined ? Math.min(activeNum.value, tableList.value.length - 1) : tableList.value.findIndex(({ memoId }) => memoId === last?.memoId)
    if (place >= 0) open(place)
  }

  /** Reads the memos anew, as far as the open one, and tells whether they have come. */
  async function reload(reading = list.restart()): Promise<boolean> {
    let come = await reading
    while (come && !momeDetail.value && list.state === 'more') come = await list.load()
    // The open memo was deleted elsewhere or didn't load, so another one opens, unless another call is still reading the list.
    if (!momeDetail.value && list.state !== 'loading') {
      last = undefined
      openAgain()
    }
    return come
  }

  const itemsOf = (status: MemoItem['competeStatus']) => momeDetail.value?.memoContentList.filter(item => item.competeStatus === status) ?? []
  const incompleteTasks = computed({ get: () => itemsOf(2), set: items => setItems([...items, ...itemsOf(1)]) })
  const completedTasks = computed({ get: () => itemsOf(1), set: items => setItems([...itemsOf(2), ...items]) })

  function setItems(items: MemoItem[]) {
    if (momeDetail.value) momeDetail.value.memoContentList = items
  }

  /** A new line. It is added by Enter, or when its box is left. */
  const typed = ref('')

  function addTyped(): boolean {
    const content = typed.value.trim()
    if (!content) return false
    const ids = momeDetail.value?.memoContentList.map(({ id }) => Number(id)) ?? []
    incompleteTasks.value = [{ id: Math.max(0, ...ids) + 1, content, competeStatus: 2, readonly: true }, ...incompleteTasks.value]
    typed.value = ''
    return true
  }

  function open(index: number) {
    const memo = tableList.value[index]
    const stored = contentOf(memo)
    if (last && last !== memo && last.memoId === memo.memoId && contentOf(last) !== saved) Object.assign(memo, joined(memo, last, saved, sent))
    activeNum.value = index
    momeDetail.value = last = memo
    saved = sent = stored
  }

  /** Of several clicks while the open memo is being saved the last one counts. */
  let wanted: Memo['memoId'] | undefined
  async function handleSelectMemo(index: number): Promise<void> {
    const { memoId } = tableList.value[index]
    wanted = memoId
    if (!await updateData() || wanted !== memoId) return
    const place = tableList.value.findIndex(memo => memo.memoId === memoId)
    if (place >= 0) open(place)
  }

  function updateData() {
    addTyped()
    return store()
  }

  /** Saves once at a time, so that a second call finds nothing left to send. A new line that is still being written isn't sent. */
  const store = () => saving = saving.then(save)

  /** For a return to the client: shows what was written at another computer meanwhile, instead of replacing it. */
  function catchUp() {
    isOld = true
    return store()
  }

  /** Tells whether everything is saved, also what was written meanwhile. */
  async function save(): Promise<boolean> {
    // Before anything is sent, the memos are read anew: the user may have written at another computer a minute ago.
    const isWritten = momeDetail.value && contentOf(momeDetail.value) !== saved
    if ((isOld || isWritten) && !await reload(list.refresh(true))) return false
    isOld = false
    const memo = momeDetail.value
    if (!memo) return true
    for (let content = contentOf(memo); content !== saved; content = contentOf(memo)) {
      const { memoId, memoTitle, memoContentList } = memo
      sent = content
      // After a failure the memos are read anew before the next try: by then this one may have changed elsewhere.
      isOld = !await accepted(updateMemo({ memoId, memoTitle, memoContentList }))
      if (isOld) return false
      if (memo !== momeDetail.value) return true
      saved = content
      memo.updateTime = dayjs().format('YYYY-MM-DD HH:mm:ss')
    }
    return true
  }
  beforeClosing(updateData)

  /** Adds a memo and opens it. Tells whether that has worked. */
  async function create(): Promise<boolean> {
    const known = tableList.value.map(({ memoId }) => memoId)
    if (!await change({ memoTitle: '新建列表' })) return false
    const place = tableList.value.findIndex(({ memoId }) => !known.includes(memoId))
    if (place >= 0) open(place)
    return place >= 0
  }

  const remove = ({ memoId }: Memo) => change({ memoId, dataStatus: 0 })

  /** Adds or deletes a memo, one at a time, and tells whether the list was read again afterwards. */
  let changing = false
  async function change(request: MemoChange): Promise<boolean> {
    if (changing) return false
    changing = true
    // What is to be deleted needs no saving.
    const ready = request.memoId === momeDetail.value?.memoId || await updateData()
    // A memo that the service can't delete may be gone already: the list tells.
    const done = ready && await updateMemo(request).then(succeeded, failure => request.dataStatus === 0 && failure instanceof RequestError)
    changing = false
    if (!done) return false
    // A new memo opens by itself, and after a deletion the next one.
    if (!request.memoId || request.memoId === last?.memoId) last = undefined
    return reload()
  }

  return {
    list, tableList, total, activeNum, momeDetail, incompleteTasks, completedTasks, typed, addTyped,
    handleSelectMemo, updateData, store, catchUp, create, remove, reload,
  }
})

/** Items are told apart by numbers, which older memos lack. A memo without items may come without the list. */
function prepared(memo: Memo): Memo {
  return { ...memo, memoContentList: memo.memoContentList?.map((item, index) => ({ ...item, id: item.id ?? index + 1, readonly: true })) ?? [] }
}

const isSame = (one: MemoItem, other: MemoItem) => one.id === other.id && one.content === other.content && one.competeStatus === other.competeStatus

/** What was written here and at another computer since the memo was saved. A line that was changed at both computers stays in both versions. */
function joined(there: Memo, here: Memo, saved: string, sent: string): Pick<Memo, 'memoTitle' | 'memoContentList'> {
  const [title, items] = JSON.parse(saved) as [string, MemoItem[]]
  const known = [...items, ...JSON.parse(sent)[1] as MemoItem[]]
  const kept = here.memoContentList.flatMap(item => items.some(each => isSame(each, item)) ? there.memoContentList.find(({ id }) => id === item.id) ?? [] : item)
  const added = there.memoContentList.filter(item => ![...known, ...kept].some(each => isSame(each, item)))
  const ids = [...kept, ...there.memoContentList].map(({ id }) => Number(id))
  return {
    memoTitle: here.memoTitle === title ? there.memoTitle : here.memoTitle,
    // Both computers give a new line the next number, so the lines from the other computer are numbered anew.
    memoContentList: [...added.map((item, at) => ({ ...item, id: Math.max(...ids) + 1 + at })), ...kept],
  }
}

const contentOf = (memo?: Memo) => JSON.stringify([memo?.memoTitle, memo?.memoContentList])

/** The request layer tells the user of a refusal. */
const accepted = (change: ReturnType<typeof updateMemo>) => change.then(succeeded, () => false)
