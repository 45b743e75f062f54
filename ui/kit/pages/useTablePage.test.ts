import type { TableColumnCtx } from 'element-plus'
import { expect, it } from 'vitest'
import { useTablePage } from './useTablePage'

const column = (sortable: boolean | string) => ({ sortable }) as TableColumnCtx

it('asks for what was searched, sorted and turned to', async () => {
  const asked: object[] = []
  const list = useTablePage({
    pageSize: 20,
    async listMethod() {
      asked.push({ ...list.params.value })
    },
  })
  list.page.value.pageNum = 3
  expect(list.indexMethod(0)).toBe(41)

  await list.sortChange({ column: column(true), prop: 'projCode', order: 'ascending' })
  await list.sortChange({ column: column('custom'), prop: 'projCode', order: 'ascending' })
  await list.search({ projName: '学校', pageNum: 3 })
  await list.sortChange({ column: column('custom'), prop: 'projCode', order: null })
  await list.reset()
  const paging = { pageNum: 1, pageSize: 20, pageNeedCount: true }
  const sort = { sortField: 'projCode', sortOrder: 'asc' }
  expect(asked).toEqual([
    { ...paging, ...sort },
    { ...paging, ...sort, projName: '学校', pageNum: 3 },
    { ...paging, projName: '学校', pageNum: 3 },
    paging,
  ])
})

it('ends loading with the newest load, and hands a failure on', async () => {
  const answers: (() => void)[] = []
  const { loading, reset, search } = useTablePage({ listMethod: () => new Promise((_, reject) => answers.push(() => reject(new Error('refused')))) })
  const loads = [reset(), search()]
  answers[0]()
  await expect(loads[0]).rejects.toThrow('refused')
  expect(loading.value).toBe(true)
  answers[1]()
  await expect(loads[1]).rejects.toThrow('refused')
  expect(loading.value).toBe(false)
})
