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

  /** Drops the results, and an answer that is still on its way: it may not fit what is shown by then. */
  function forget() {
    void latest(Promise.resolve())
    tableData.value = []
    failed.value = false
  }

  /** Called before a new search, so that the former results disappear at once. */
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

  /** Loads the results. The former ones stay until the answer comes, or after a failure, for which this answers `false`. */
  async function update(params: object): Promise<boolean> {
    const { pageNum, pageSize } = page.value
    loading.value = true
    const { request }: Search<object> = searches[activeTab.value]
    // The request layer tells the user of a failure.
    const data = await latest(request({ ...params, pageNum, pageSize, pageNeedCount: true }).then(reply => dataOf(reply) ?? { list: [], total: 0 }).catch(() => null))
    if (data === undefined) return true
    loading.value = false
    failed.value = !data
    if (!data) return false
    const rows = data.list ?? []
    tableData.value = rows
    // The answer may have rows but no total, which is then unknown, not 0.
    page.value.total = Number(data.total) || (rows.length ? -1 : 0)
    return true
  }

  return { activeTab, searchContent, bidType, browsingMode, loading, failed, page, tableData, getList, update, resetSearchStatus, resetStatus }
})

/** The search in the tender database, and its results. `Type` is the kind of search whose rows a component shows. */
export function useBiddingProjectLibrary<Type extends SearchType = SearchType>() {
  const state = useState()
  return { ...state, tableData: state.tableData as ShallowRef<Found[Type][]> }
}
