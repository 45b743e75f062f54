import { computed, ref, type Ref } from 'vue'
import type { Paging } from '@/contract/envelope'
import { DEFAULT_PAGE_SIZE } from '@/ui/core/constants/lists'
import type { SortRecord } from '../table/LhTable.vue'

export interface PageModel {
  /** From 1. */
  pageNum: number
  pageSize: number
  /** -1 until a load has written it. */
  total: number
}

interface Options {
  /** Reads `params`, asks for the page, and writes `tableData` and `page.total`. */
  listMethod?: () => Promise<unknown>
  /** Without pages the request carries only sort and search values. */
  hasPage?: boolean
  pageSize?: number
}

/**
 * The model of a paged list. It loads nothing by itself: the screen calls its list method when it is shown,
 * and binds it to the pager's `change`.
 */
export function useTablePage<Row extends object>({ listMethod = async () => {}, hasPage = true, pageSize = DEFAULT_PAGE_SIZE }: Options = {}) {
  const page = ref<PageModel>({ pageNum: 1, pageSize, total: -1 })
  const tableData: Ref<Row[]> = ref([])
  const rows: Ref<Row[]> = ref([])
  const loading = ref(false)
  const criteria = ref<object>({})
  const sort = ref({ sortField: '', sortOrder: '' })

  /** Search values come last: they replace what the model sends under the same name. */
  const params = computed((): Paging => ({
    ...hasPage ? { pageNum: page.value.pageNum, pageSize: page.value.pageSize, pageNeedCount: true } : {},
    ...sort.value.sortField && sort.value.sortOrder ? sort.value : {},
    ...criteria.value,
  }))

  let newest = 0
  async function load() {
    const mine = ++newest
    loading.value = true
    try {
      await listMethod()
    } finally {
      if (mine === newest) loading.value = false
    }
  }

  async function search(values?: object): Promise<true> {
    Object.assign(page.value, { pageNum: 1, total: -1 })
    tableData.value = []
    criteria.value = { ...values }
    await load()
    return true
  }

  async function reset(): Promise<void> {
    page.value.pageNum = 1
    criteria.value = {}
    await load()
  }

  /** Only for columns that the service sorts. */
  async function sortChange({ column, prop, order }: SortRecord): Promise<void> {
    if (column?.sortable !== 'custom') return
    sort.value = { sortField: prop ?? '', sortOrder: order ? { ascending: 'asc', descending: 'desc' }[order] : '' }
    page.value.pageNum = 1
    await load()
  }

  const indexMethod = (place: number) => (page.value.pageNum - 1) * page.value.pageSize + place + 1

  function multipleSelectionChange(ticked: Row[]) {
    rows.value = ticked
  }

  return { params, tableData, page, search, reset, sortChange, indexMethod, loading, multipleSelectionChange, rows }
}
