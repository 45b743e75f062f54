/*
 * Checks what `useTablePage` asks for and which answers it lets onto the screen. Its requests stay
 * open until a test answers or refuses them, so tests can look at the list in between and let
 * answers come in the wrong order. The list sends its first request when it is created, so a test
 * that counts or answers requests begins with one already waiting.
 */
import { flushPromises } from '@vue/test-utils'
import type { TableColumnCtx } from 'element-plus'
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import type { Paging } from '@/contract/envelope'
import { useTablePage } from './useTablePage'

/**
 * `sortChange` reads nothing of a column but `sortable`.
 */
const column = (sortable: boolean | string) => ({ sortable }) as TableColumnCtx

/** A list with a tab, whose requests wait until they are answered. */
function setUp() {
  // Read by `also`, so changing it makes the list begin again at page 1.
  const tab = ref(1)
  const asked: Paging[] = []
  const waiting: { resolve: (reply: object) => void, reject: (reason: Error) => void }[] = []
  const request = (question: Paging & { listType?: number }) => {
    // Both arrays grow together, so a question and its open request have the same index.
    asked.push(question)
    return new Promise<{ code: number, message: string, data: { list: { id: number }[], total: string } }>((resolve, reject) =>
      waiting.push({ resolve: resolve as (reply: object) => void, reject }))
  }
  // There is no component here to own the list's watcher and computed values, so a scope does.
  const list = effectScope().run(() => useTablePage({ request, also: () => ({ listType: tab.value }) }))!
  return {
    list, tab, asked, waiting,
    // Answers the newest request unless told which. Waiting for the promises lets `load` finish
    // before the test looks.
    answer: (id: number, question = waiting.length - 1) => {
      waiting[question].resolve({ code: 0, message: '', data: { list: [{ id }], total: '45' } })
      return flushPromises()
    },
    fail: () => {
      waiting.at(-1)!.reject(new Error('refused'))
      return flushPromises()
    },
  }
}

it('asks at once, and again after a search, for another order, another page and another tab', async () => {
  const { list, tab, asked } = setUp()
  void list.turnTo({ pageNum: 3, pageSize: 20, total: 45 })
  // Sends nothing, as only "custom" columns are sorted by the service. So the eight steps,
  // creation included, make seven questions.
  void list.sortChange({ column: column(true), prop: 'projCode', order: 'ascending' })
  void list.sortChange({ column: column('custom'), prop: 'projCode', order: 'ascending' })
  // The page number given here becomes part of the search, which overrides the pager. That is why
  // the next question, without an order, still asks for page 3, and only `reset` leads back to
  // page 1.
  void list.search({ projName: '学校', pageNum: 3 })
  void list.sortChange({ column: column('custom'), prop: 'projCode', order: null })
  void list.reset()
  // The watcher runs after the current code, so this question is sent during the wait below.
  tab.value = 2
  await flushPromises()
  const paging = { pageNum: 1, pageSize: 20, pageNeedCount: true, listType: 1 }
  const sort = { sortField: 'projCode', sortOrder: 'asc' }
  expect(asked).toEqual([
    { ...paging, pageSize: 10 },
    { ...paging, pageNum: 3 },
    { ...paging, ...sort },
    { ...paging, ...sort, projName: '学校', pageNum: 3 },
    { ...paging, projName: '学校', pageNum: 3 },
    paging,
    { ...paging, listType: 2 },
  ])
})

it('shows the answer to the newest question only, and numbers its rows by their page', async () => {
  const { list, answer } = setUp()
  await answer(1)
  expect(list).toMatchObject({ loading: false, tableData: [{ id: 1 }], page: { total: 45 } })

  void list.turnTo({ ...list.page, pageNum: 2 })
  void list.turnTo({ ...list.page, pageNum: 3 })
  // Answers page 2 after page 3 was asked for. The late answer is dropped, and the list goes on
  // loading.
  await answer(2, 1)
  expect(list).toMatchObject({ loading: true, tableData: [{ id: 1 }] })
  // Numbers follow the page of the rows on show, not the one being loaded.
  expect(list.indexMethod(0)).toBe(1)
  await answer(3, 2)
  expect(list).toMatchObject({ loading: false, tableData: [{ id: 3 }] })
  // Two pages of 10 come before it: (3 - 1) * 10 + 0 + 1.
  expect(list.indexMethod(0)).toBe(21)
})

it('keeps rows when the next page fails, and tells so, but no rows of another tab or search', async () => {
  const { list, tab, waiting, answer, fail } = setUp()
  await answer(1)
  void list.turnTo({ ...list.page, pageNum: 2 })
  // A reply that arrives with an error code counts as a failure, just like a rejected request. The
  // rows were loaded for the same tab, so they stay.
  waiting.at(-1)!.resolve({ code: 12301, message: '', data: null })
  await flushPromises()
  expect(list).toMatchObject({ loading: false, failed: true, tableData: [{ id: 1 }], page: { pageNum: 2, total: 45 } })
  void list.load()
  await answer(2)
  expect(list).toMatchObject({ failed: false, tableData: [{ id: 2 }], page: { pageNum: 2 } })

  // The tab's old rows go only when the request fails, because they were loaded for another
  // `listType`. A search drops them at once.
  for (const change of [() => tab.value = 2, () => list.search({})]) {
    change()
    // Lets the watcher send the new tab's request. Without this, `fail` would reject the one
    // already answered.
    await nextTick()
    await fail()
    expect(list).toMatchObject({ loading: false, tableData: [], page: { pageNum: 1, total: -1 } })
    // Loads rows again, so that the next change has some to lose.
    void list.load()
    await answer(2)
    expect(list.tableData).toEqual([{ id: 2 }])
  }
})

// Neither a missing total nor one that is no number may reach the pager: both become 0. Unlike -1,
// that says an answer has come.
it.each([null, { total: '--' }])('lists nothing when the answer brings nothing: %o', async (data) => {
  const { list, answer, waiting } = setUp()
  await answer(1)
  void list.search({})
  waiting.at(-1)!.resolve({ code: 0, message: '', data })
  await flushPromises()
  expect(list).toMatchObject({ tableData: [], page: { total: 0 }, answered: expect.anything() })
})

it('asks for all rows at once where there are no pages', async () => {
  const request = vi.fn(async (_question: object) => ({ code: 0, message: '', data: [{ id: 1 }, { id: 2 }] }))
  const list = useTablePage({ request, hasPage: false })
  await flushPromises()
  // Without paging, order, search or tab, the question is an empty object.
  expect(request.mock.calls).toEqual([[{}]])
  // The reply is a bare array, so its length serves as the total.
  expect(list).toMatchObject({ tableData: [{ id: 1 }, { id: 2 }], page: { total: 2 } })
})
