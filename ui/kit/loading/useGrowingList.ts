import { isEqual, range } from 'lodash-es'
import { reactive, ref, type Ref } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { DEFAULT_PAGE_SIZE } from '@/ui/core/constants/lists'
import { isForbidden } from '@/ui/core/request/errors'
import { dataOf } from '@/ui/core/request/request'
import { useLatest } from '../useLatest'

interface Page<Row> { list?: Row[] | null, total?: number | string }

interface Options<Row, Question, Data> {
  /** Asks for a page, counted from 1. */
  request: (pageNum: number, question: Question) => Promise<ResponseEnvelope<Data & Page<Row>>>
  /** What is sent besides the page's number. Later pages repeat what was sent for the first, until `restart` reads this anew. */
  question?: () => Question
  /** Tells rows apart: none is shown twice. A row without an id is always taken for another one. */
  id: keyof Row | ((row: Row) => unknown)
  pageSize?: number
  /** Changes the rows of a page before they are shown, such as by fields that only the screen uses. */
  prepare?: (page: Row[]) => Row[]
  /** Gets each answer, for what it holds besides rows and total. */
  onReply?: (data: NoInfer<Data>) => void
}

export type GrowingRows<Row extends object> = ReturnType<typeof useGrowingList<Row>>

/** A list that grows page by page. `GrowingList` draws it and asks for the next page when its end comes into sight. */
export function useGrowingList<Row extends object, Question = undefined, Data = unknown>(
  { request, question, id, pageSize = DEFAULT_PAGE_SIZE, prepare = page => page, onReply }: Options<Row, Question, Data>,
) {
  const rows: Ref<Row[]> = ref([])
  /** -1 until the first answer. */
  const total = ref(-1)
  /** After "failed", nothing is loaded until the user asks for it. */
  const state = ref<'more' | 'loading' | 'failed' | 'finished'>('more')
  /** The request failed because the user lacks the right. */
  const forbidden = ref(false)
  /** How many rows of the service's list have been read, and how many rows on show are no longer in it. */
  let read = 0
  let missing = 0
  let asked: Question | undefined

  const keyOf = (row: Row) => id instanceof Function ? id(row) : row[id]
  const latest = useLatest()
  const latestRefresh = useLatest()

  // An answer that succeeds without data has nothing to list.
  const ask = async (pageNum: number, question: Question) => dataOf(await request(pageNum, question)) ?? {} as Data & Page<Row>

  /** Adds a page's rows, and returns how many of them are new. */
  function take(data: Data & Page<Row>, pageNum: number, left = 0): number {
    // Where pages have moved meanwhile, some of the rows are here already.
    const known = new Set(rows.value.map(keyOf))
    known.delete(undefined)
    const fresh = (data.list ?? []).filter(row => !known.has(keyOf(row)))
    rows.value.push(...prepare(fresh))
    total.value = Number(data.total ?? 0)
    read = pageNum * pageSize - left
    onReply?.(data)
    state.value = !fresh.length || rows.value.length - missing >= total.value ? 'finished' : 'more'
    return fresh.length
  }

  /** Loads the next page, and returns whether it has come and is still wanted. */
  async function load(): Promise<boolean> {
    const pageNum = Math.floor(read / pageSize) + 1
    const missingBefore = missing
    state.value = 'loading'
    asked ??= question?.()
    let failure: unknown
    const data = await latest(ask(pageNum, asked as Question).catch((reason: unknown) => {
      failure = reason
      return null
    }))
    if (data === undefined) return false
    if (!data) {
      state.value = 'failed'
      forbidden.value = isForbidden(failure)
      return false
    }
    // Entries that came on top have pushed known rows onto this page, and the others onto the next.
    if (!take(data, pageNum, missing - missingBefore) && data.list?.length && pageNum * pageSize < total.value) return load()
    return true
  }

  /** Forgets the rows, and an answer on its way. */
  function clear(): void {
    void latest(Promise.resolve())
    void latestRefresh(Promise.resolve())
    rows.value = []
    total.value = -1
    state.value = 'more'
    read = missing = 0
    asked = undefined
  }

  /** Begins anew. With a pause, in milliseconds, several changes in a row send only one request. */
  async function restart(pause = 0): Promise<boolean> {
    clear()
    state.value = 'loading'
    if (pause && !await latest(new Promise(resolve => setTimeout(resolve, pause, true)))) return false
    return load()
  }

  /**
   * For a return to the list. If its first page has changed, all pages that were read are read again and replaced in one go,
   * so that the user's place stays. Returns `false` after a failure, and leaves the rows as they were. `whole` reads all
   * pages in any case, for lists whose later pages may change alone.
   */
  async function refresh(whole = false): Promise<boolean> {
    if (total.value < 0) return state.value === 'loading' || restart()
    const question = asked as Question
    const pages = await latestRefresh(ask(1, question).then(async (first) => {
      const shown = rows.value.slice(0, pageSize)
      if (!whole && Number(first.total ?? 0) === total.value && isEqual(first.list ?? [], shown)) {
        onReply?.(first)
        return []
      }
      return [first, ...await Promise.all(range(2, Math.ceil(rows.value.length / pageSize) + 1).map(pageNum => ask(pageNum, question)))]
    // The request layer has told the user.
    }).catch(() => null))
    if (!pages?.length) return pages !== null
    const wasLoading = state.value === 'loading'
    clear()
    asked = question
    pages.forEach((page, at) => take(page, at + 1))
    if (wasLoading) next(false)
    return true
  }

  /** `refresh`, but only while no further page has been read. */
  async function refreshStart(): Promise<boolean> {
    return total.value < 0 || rows.value.length > pageSize || refresh()
  }

  /** Whether the rows were loaded with another `question` than the present one. */
  function isOutdated(): boolean {
    return asked !== undefined && !isEqual(asked, question?.())
  }

  function next(byUser: boolean): void {
    if (state.value === 'more' || (byUser && state.value === 'failed')) void load()
  }

  /** For a row on show that has left the service's list, or is back in it: all rows after it move by one, and none may be missed. */
  function shift(by: -1 | 1): void {
    missing -= by
    if (by < 0) read = Math.max(0, read - 1)
  }

  return reactive({ rows, total, state, forbidden, load, clear, restart, refresh, refreshStart, isOutdated, next, shift })
}
