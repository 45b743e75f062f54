import { isEqual, isMatch } from 'lodash-es'
import { computed, reactive, ref, shallowRef, toRefs, toValue, watch, type MaybeRefOrGetter, type Ref } from 'vue'
import type { Paging, ResponseEnvelope, TabTotal } from '@/contract/envelope'
import { DEFAULT_PAGE_SIZE } from '@/ui/core/constants/lists'
import { isForbidden } from '@/ui/core/request/errors'
import { dataOf } from '@/ui/core/request/request'
import type { SearchField } from '../search/fields'
import type { SortRecord } from '../table/LhTable.vue'
import { useLatest } from '../useLatest'

export interface PageModel {
  /** From 1. */
  pageNum: number
  pageSize: number
  /** -1 until an answer has brought it. */
  total: number
}

/** The state of a list: its page, its search with what the form held for it, and its order. */
export type ListState = ReturnType<typeof startOfList>

export const startOfList = (pageSize = DEFAULT_PAGE_SIZE) => reactive({
  page: { pageNum: 1, pageSize, total: -1 } satisfies PageModel as PageModel,
  criteria: {} as object,
  form: {} as Record<string, unknown>,
  sort: { sortField: '', sortOrder: '' },
})

/** What the request of a list answers: rows alone, or with their number and that of each tab. */
type Listed<Row> = Row[] | { list?: Row[] | null, total?: number | string, tabsTotal?: TabTotal[] }

interface Options<Question, Row, Data> {
  /** Any wrapper whose service answers a list. Written as a method, so that wrappers that need a question are accepted as well as those that don't. */
  request(question?: Question): Promise<ResponseEnvelope<Data & Listed<Row>>>
  /** What the list asks for besides page, sort and search, such as its tab. When that changes, it begins again at page 1. */
  also?: () => Partial<NoInfer<Question>>
  /** What the list is searched by: keys of the request. */
  searchFields?: MaybeRefOrGetter<SearchField<keyof NoInfer<Question> & string>[]>
  /** Whether the rows vanish as soon as `also` changes, since what can be done with them depends on it. */
  forgetful?: boolean
  /** Gets each answer, for what it holds besides rows and totals. */
  onReply?: (data: NoInfer<Data>) => void
  /** Without pages the request carries no paging keys. */
  hasPage?: boolean
  pageSize?: number
  /** Handed in by a screen that keeps it, so that its next list begins where this one ended. */
  state?: ListState
}

export type TablePage<Row extends object> = ReturnType<typeof useTablePage<object, Row, unknown>>

/**
 * A list that asks for itself: at once, and again for another page, search, sort or tab. `ListScreen` draws it.
 * Whoever changes its rows calls `load`, which asks for the same page once more.
 */
export function useTablePage<Question extends object, Row extends object, Data>(
  { request, also = () => ({}), searchFields, forgetful, onReply, hasPage = true, pageSize = DEFAULT_PAGE_SIZE, state = startOfList(pageSize) }: Options<Question, Row, Data>,
) {
  const { page, criteria, form, sort } = toRefs(state)
  const tableData: Ref<Row[]> = ref([])
  const tabsTotal = ref<TabTotal[]>()
  const rows: Ref<Row[]> = ref([])
  const loading = ref(false)
  /** What was asked for when the rows on show were loaded. */
  const answered = shallowRef<Paging>()
  /** True from a failure until the next answer. The old rows may not fit the search form, the sorting arrows and the pager meanwhile. */
  const failed = ref(false)
  /** The request failed because the user lacks the right, which also takes away the rows that were there. */
  const forbidden = ref(false)

  /** Later keys replace earlier ones, so that a search can set the page, but not the tab. */
  const params = computed((): Paging => ({
    ...hasPage ? { pageNum: page.value.pageNum, pageSize: page.value.pageSize, pageNeedCount: true } : {},
    ...sort.value.sortField && sort.value.sortOrder ? sort.value : {},
    ...criteria.value,
    ...also(),
  }))

  const latest = useLatest()
  /** Returns `false` after a failure, unless something else has been asked for since. */
  async function load(): Promise<boolean> {
    const question = params.value
    loading.value = true
    // The request layer tells the user of a failure; the list only needs to know that there is no answer.
    // An answer that succeeds without data has nothing to list.
    let failure: unknown
    const data = await latest(request(question as Question).then(reply => dataOf(reply) ?? {} as Data & Listed<Row>).catch((reason: unknown) => {
      failure = reason
      return null
    }))
    if (data === undefined) return true
    loading.value = false
    failed.value = !data
    forbidden.value = isForbidden(failure)
    if (!data) {
      // Old rows stay, unless they belong to another tab.
      if (forbidden.value || !tableData.value.length || !isMatch(answered.value!, also())) forget()
      return false
    }

    const { list, total, tabsTotal: totals } = Array.isArray(data) ? { list: data, total: data.length } : data
    tableData.value = list ?? []
    page.value.total = Number(total) || 0
    tabsTotal.value = totals ?? tabsTotal.value
    if (!isEqual(question, answered.value)) answered.value = question
    onReply?.(data)
    return true
  }

  function forget() {
    tableData.value = []
    page.value.total = -1
    answered.value = undefined
  }

  function turnTo(chosen: PageModel) {
    page.value = chosen
    return load()
  }

  function loadFirst() {
    page.value.pageNum = 1
    return load()
  }

  async function search(values?: object, entered: Record<string, unknown> = {}): Promise<true> {
    forget()
    criteria.value = { ...values }
    form.value = entered
    await loadFirst()
    return true
  }

  function reset(): Promise<boolean> {
    criteria.value = {}
    form.value = {}
    return loadFirst()
  }

  /** Only for columns that the service sorts. */
  async function sortChange({ column, prop, order }: SortRecord): Promise<void> {
    if (column?.sortable !== 'custom') return
    sort.value = order ? { sortField: prop ?? '', sortOrder: { ascending: 'asc', descending: 'desc' }[order] } : { sortField: '', sortOrder: '' }
    await loadFirst()
  }

  /** A row's number across all pages. */
  function indexMethod(place: number): number {
    const { pageNum = 1, pageSize: size = pageSize } = answered.value ?? {}
    return (pageNum - 1) * size + place + 1
  }

  function multipleSelectionChange(ticked: Row[]) {
    rows.value = ticked
  }

  watch(also, (now, before) => {
    if (!before) return void load()
    if (isEqual(now, before)) return
    if (forgetful) forget()
    void loadFirst()
  }, { immediate: true })

  return reactive({
    searchFields: computed((): SearchField[] | undefined => toValue(searchFields)),
    params, tableData, tabsTotal, page, form, sort, hasPage, answered, loading, failed, forbidden, rows,
    load, turnTo, search, reset, sortChange, indexMethod, multipleSelectionChange,
  })
}
