import { createGlobalState } from '@vueuse/core'
import { ref, shallowRef, type ShallowRef } from 'vue'
import { dataOf } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import type { PageModel } from '@/ui/kit/pages/useTablePage'
import { useLatest } from '@/ui/kit/useLatest'
import type { BidKind, BrowsingMode } from '../results/BidResult.vue'
import { searches, type Found, type Search, type SearchType } from './searches'

const firstPage = (): PageModel => ({ pageNum: 1, pageSize: 20, total: -1 })

const useState = createGlobalState(() => {
  const activeTab = ref<SearchType>('bid')
  const searchContent = ref('')
  const bidType = ref<BidKind>(3)
  const browsingMode = ref<BrowsingMode>('card-mode')
  const loading = ref(false)
  /** The last search has brought no answer, not even an empty one. */
  const failed = ref(false)
  const page = ref(firstPage())
  const tableData = shallowRef<object[]>([])

  const latest = useLatest()
  ownedState(resetStatus)

  /** What is still on its way may not fit what is on show by then. */
  function forget() {
    void latest(Promise.resolve())
    tableData.value = []
    failed.value = false
  }

  /** Before a new search: what was found goes at once. */
  function resetSearchStatus() {
    forget()
    loading.value = true
    Object.assign(page.value, { pageNum: 1, total: -1 })
  }

  function resetStatus() {
    forget()
    page.value = firstPage()
    activeTab.value = 'bid'
    searchContent.value = ''
    bidType.value = 3
    browsingMode.value = 'card-mode'
  }

  function getList(params: object): Promise<boolean> {
    tableData.value = []
    failed.value = false
    return update(params)
  }

  /** What was found before stays until the answer comes, and after a failure. Answers `false` after one. */
  async function update(params: object): Promise<boolean> {
    const { pageNum, pageSize } = page.value
    loading.value = true
    const { request }: Search<object> = searches[activeTab.value]
    // The request layer tells of a failure.
    const data = await latest(request({ ...params, pageNum, pageSize, pageNeedCount: true }).then(reply => dataOf(reply) ?? { list: [], total: 0 }).catch(() => null))
    if (data === undefined) return true
    loading.value = false
    failed.value = !data
    if (!data) return false
    const rows = data.list ?? []
    tableData.value = rows
    // Rows that come without their number are there all the same.
    page.value.total = Number(data.total) || (rows.length ? -1 : 0)
    return true
  }

  return { activeTab, searchContent, bidType, browsingMode, loading, failed, page, tableData, getList, update, resetSearchStatus, resetStatus }
})

/** What is looked for in the tender database, and what was found. A wall names the search whose rows it shows. */
export function useBiddingProjectLibrary<Type extends SearchType = SearchType>() {
  const state = useState()
  return { ...state, tableData: state.tableData as ShallowRef<Found[Type][]> }
}
