// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import type { Memo, MemoItem } from '@/contract/platform/memos'
import { RequestError } from '@/ui/core/request/errors'
import { useUserStore } from '@/ui/core/stores/user'
import { useMemoHook } from './useMemoHook'

vi.mock('@/ui/core/router/router', () => ({}))
const service = vi.hoisted(() => ({ getMemoList: vi.fn(), updateMemo: vi.fn() }))
vi.mock('@/ui/core/api/memos', () => service)

/**
 * Status 2 is an open item and 1 a completed one. The item comes without an id, as the service may
 * send it.
 */
const memo = (memoId: number) => ({ memoId, memoTitle: `第${memoId}份`, memoContentList: [{ content: '对图', competeStatus: 2 }], updateTime: '', createTime: '' })
/**
 * It answers the same list for whatever page is asked, with a total that says there is no further
 * one.
 */
const answer = (...ids: number[]) => service.getMemoList.mockResolvedValue({ code: 0, data: { total: ids.length, list: ids.map(memo) } })

setActivePinia(createPinia())
const { list, tableList, total, activeNum, momeDetail, completedTasks, incompleteTasks, handleSelectMemo, updateData, catchUp, remove, reload } = useMemoHook()

beforeEach(async () => {
  // A reset also drops answers queued for one call that a test didn't use up, so the usual answers
  // have to be set again after it.
  vi.resetAllMocks()
  service.updateMemo.mockResolvedValue({ code: 0 })
  answer(1, 2, 3)
  activeNum.value = 0
  // Another user's sign-in clears what the test before has left.
  useUserStore().token += 'in'
  // The two changes of the token need a tick each: Vue's watchers run later by default and would
  // miss a change that is undone within the same tick.
  await nextTick()
  useUserStore().token = ''
  await nextTick()
  expect([tableList.value, total.value, momeDetail.value]).toEqual([[], -1, undefined])
  await list.load()
})

// `handleSelectMemo` takes a place in the list, not an id: place 1 is memo 2.
it('sends a memo that has changed when another one is opened, and leaves others alone', async () => {
  await handleSelectMemo(1)
  expect(service.updateMemo).not.toHaveBeenCalled()
  // The item in `incompleteTasks` belongs to the open memo itself, so changing it here is an edit
  // of that memo.
  incompleteTasks.value[0].competeStatus = 1
  await handleSelectMemo(0)
  expect(service.updateMemo.mock.calls).toMatchObject([[{ memoId: 2, memoContentList: [{ id: 1, content: '对图', competeStatus: 1 }] }]])
  await handleSelectMemo(1)
  expect(completedTasks.value).toHaveLength(1)
})

it('sends what was written while it was saving', async () => {
  momeDetail.value!.memoTitle = '一'
  // The title changes while the first save is still running. `updateData` has to notice that and
  // send again before it answers true.
  service.updateMemo.mockImplementationOnce(async () => {
    momeDetail.value!.memoTitle = '一二'
    return { code: 0 }
  })
  expect(await updateData()).toBe(true)
  // A mock keeps its arguments by reference, so the first title can still be '一' only because the
  // call didn't get the live memo.
  expect(service.updateMemo.mock.calls.map(([{ memoTitle }]) => memoTitle)).toEqual(['一', '一二'])
})

it('sends a change once, however often one clicks meanwhile', async () => {
  momeDetail.value!.memoTitle = '改过'
  // Both clicks come before the save is answered: they share one request, and the later click
  // decides which memo opens.
  await Promise.all([handleSelectMemo(1), handleSelectMemo(2)])
  expect([service.updateMemo.mock.calls.length, activeNum.value]).toEqual([1, 2])
})

it('stays with a memo that could not be saved', async () => {
  momeDetail.value!.memoTitle = '改过'
  // Only this one save is refused. The draft remains open and still counts as changed, so the
  // `updateData` below can send it with success.
  service.updateMemo.mockRejectedValueOnce(new Error('refused'))
  await handleSelectMemo(2)
  expect([activeNum.value, momeDetail.value?.memoTitle]).toEqual([0, '改过'])
  expect(await updateData()).toBe(true)
})

it('doesn\'t make a new user wait until the former one\'s memo is saved', async () => {
  momeDetail.value!.memoTitle = '改过'
  // This save is never answered, so the test would run into its time limit if loading or opening a
  // memo waited for it.
  service.updateMemo.mockReturnValueOnce(new Promise(() => {}))
  void updateData()
  useUserStore().token = 'another'
  await list.load()
  await handleSelectMemo(1)
  expect(activeNum.value).toBe(1)
})

it('opens the last memo when the one after it was deleted, and none when no memo is left', async () => {
  await handleSelectMemo(2)
  // The service's list without memo 3 has to be ready before `remove`, which shows what the
  // service has afterwards. Place 2 is then past the end, and the last memo, number 2, opens.
  answer(1, 2)
  await remove(momeDetail.value!)
  expect(momeDetail.value?.memoId).toBe(2)
  answer()
  await remove(momeDetail.value!)
  expect([momeDetail.value, total.value]).toEqual([undefined, 0])
})

it('shows the same memo again, wherever it stands now, and the next one when it was deleted elsewhere', async () => {
  const pages = (...all: number[][]) => service.getMemoList.mockImplementation(async ({ pageNum }: { pageNum: number }) =>
    ({ code: 0, data: { total: all.flat().length, list: all[pageNum - 1].map(memo) } }))
  await handleSelectMemo(1)
  // The open memo 2 now stands third on the second page, after ten others, hence place 10 + 2 =
  // 12. `reload` has to read on to that page to find it.
  pages([5, 6, 7, 8, 9, 10, 11, 12, 13, 14], [1, 3, 2])
  await reload()
  expect([momeDetail.value?.memoId, activeNum.value]).toEqual([2, 12])
  await remove(tableList.value[0])
  expect(momeDetail.value?.memoId).toBe(2)
  // Memo 2 stood last and is gone now. With two memos left its old place doesn't exist, so the
  // last of them, memo 3, opens.
  pages([1, 3])
  await reload()
  expect(momeDetail.value?.memoId).toBe(3)
})

// A `RequestError` means that the service has answered, so the list is read again and has two
// memos. Any other error tells nothing about the memo, and the three on display stay.
it.each([
  ['loads the memos when one can\'t be deleted, which may be gone already', new RequestError('没有找到', 1001), 2],
  ['keeps the memos when nobody answers a deletion', new Error('net'), 3],
])('%s', async (_, failure, count) => {
  answer(1, 2)
  service.updateMemo.mockRejectedValueOnce(failure)
  await remove(tableList.value[2])
  expect(tableList.value).toHaveLength(count)
})

it('asks again for a page of memos that did not come', async () => {
  // The first answer promises five memos but brings one, so there is more to load. The next page
  // fails, and the page number may move on only when a page has come: both calls ask for page 2.
  service.getMemoList.mockResolvedValueOnce({ code: 0, data: { total: 5, list: [memo(1)] } }).mockRejectedValueOnce(new Error('net'))
  await remove(tableList.value[0])
  await list.load()
  await list.load()
  expect(service.getMemoList.mock.calls.slice(-2)).toEqual([[{ pageNum: 2 }], [{ pageNum: 2 }]])
})

it('shows at a return what was written at another computer, and keeps what was written here', async () => {
  const written = (...contents: string[]) => contents.map((content, at): MemoItem => ({ id: at + 1, content, competeStatus: 2 }))
  const stored = (memoTitle: string, ...contents: string[]) =>
    service.getMemoList.mockResolvedValue({ code: 0, data: { total: 1, list: [{ ...memo(1), memoTitle, memoContentList: written(...contents) }] } })
  // From here on the service keeps what it is sent and gives it back at the next read. The JSON
  // round trip makes a copy, so later edits in the client can't change what is stored.
  service.updateMemo.mockImplementation(async (change: Memo) => {
    service.getMemoList.mockResolvedValue(JSON.parse(JSON.stringify({ code: 0, data: { total: 1, list: [{ ...memo(1), ...change }] } })))
    return { code: 0 }
  })
  const lines = () => momeDetail.value!.memoContentList.map(({ content }) => content)
  stored('要办', '对图', '盖章', '封标')
  await reload()

  stored('今天要办', '对图', '盖公章', '封标', '带原件')
  // It isn't awaited yet, so that the edit below falls into the time of reading.
  const reading = catchUp()
  // Here the first two items change places, 封标 is deleted and 订票 is added. Elsewhere the title and
  // item 2 were changed and 带原件 was added. The result has both sides' changes, with the item from
  // elsewhere in front.
  momeDetail.value!.memoContentList = [...written('对图', '盖章').toReversed(), { id: 4, content: '订票', competeStatus: 2 }]
  await reading
  expect([momeDetail.value!.memoTitle, ...lines()]).toEqual(['今天要办', '带原件', '盖公章', '对图', '订票'])
  // Both sides gave their new item the id 4, so one of them has to get another id.
  expect(new Set(momeDetail.value!.memoContentList.map(({ id }) => id)).size).toBe(4)
  expect(service.updateMemo).toHaveBeenCalledOnce()

  // The same after only a minute at the other computer, when nothing is read anew at the return.
  momeDetail.value!.memoContentList = written('对图')
  await updateData()
  stored('今天要办', '对图', '带公章')
  momeDetail.value!.memoContentList[0].competeStatus = 1
  await updateData()
  // Even without `catchUp`, a save takes in the item added elsewhere instead of overwriting it.
  expect(lines()).toEqual(['带公章', '对图'])

  // The service has taken the change, though its answer was lost.
  momeDetail.value!.memoTitle = '明天要办'
  momeDetail.value!.memoContentList = written('对图', '订')
  service.updateMemo.mockRejectedValueOnce(new Error('net'))
  expect(await updateData()).toBe(false)
  // The stored memo now equals the draft whose save seemed to fail. It must not pass for a change
  // from elsewhere, or 订 would compete with the later 订票.
  stored('明天要办', '对图', '订')
  momeDetail.value!.memoContentList[1].content = '订票'
  expect(await updateData()).toBe(true)
  expect(lines()).toEqual(['对图', '订票'])
  service.getMemoList.mockRejectedValueOnce(new Error('net'))
  // A failed read answers false and leaves the memo as it was.
  expect([await catchUp(), lines()]).toEqual([false, ['对图', '订票']])
})
