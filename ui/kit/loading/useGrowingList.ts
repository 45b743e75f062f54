import { reactive, ref, type Ref } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { DEFAULT_PAGE_SIZE } from '@/ui/core/constants/lists'
import { dataOf } from '@/ui/core/request/request'
import { useLatest } from '../useLatest'

interface Options<Row> {
  /** Asks for a page, counted from 1. What else it asks for may change: `restart` then begins anew. */
  request: (pageNum: number) => Promise<ResponseEnvelope<{ list?: Row[] | null, total?: number | string }>>
  /** Tells rows apart. */
  id: keyof Row
  pageSize?: number
  /** Adds to a page's rows what the screen keeps in them. */
  prepare?: (page: Row[]) => Row[]
}

export type GrowingRows<Row extends object> = ReturnType<typeof useGrowingList<Row>>

/** A list that grows page by page. `GrowingList` draws it and asks for the next page when its end comes into sight. */
export function useGrowingList<Row extends object>({ request, id, pageSize = DEFAULT_PAGE_SIZE, prepare = page => page }: Options<Row>) {
  const rows: Ref<Row[]> = ref([])
  /** -1 until the first answer. */
  const total = ref(-1)
  /** "paused": the last page held nothing new. From there, and after a failure, only the user goes on. */
  const state = ref<'more' | 'loading' | 'paused' | 'failed' | 'finished'>('more')
  /** How many places of the service's list have been read, and how many rows on show it no longer holds. */
  let read = 0
  let missing = 0

  const latest = useLatest()

  /** Answers whether the page has arrived and is still wanted. */
  async function load(): Promise<boolean> {
    const pageNum = Math.floor(read / pageSize) + 1
    const missingBefore = missing
    state.value = 'loading'
    const data = await latest(request(pageNum).then(dataOf).catch(() => null))
    if (data === undefined) return false
    if (!data) {
      state.value = 'failed'
      return false
    }
    const page = data.list ?? []
    // Where pages have moved meanwhile, some of the rows are here already.
    const known = new Set(rows.value.map(row => row[id]))
    const fresh = page.filter(row => !known.has(row[id]))
    rows.value.push(...prepare(fresh))
    total.value = Number(data.total ?? 0)
    read = pageNum * pageSize - (missing - missingBefore)
    if (!page.length || rows.value.length - missing >= total.value) state.value = 'finished'
    else state.value = fresh.length ? 'more' : 'paused'
    return true
  }

  /** Forgets the rows, and an answer on its way. */
  function clear(): void {
    void latest(Promise.resolve())
    rows.value = []
    total.value = -1
    state.value = 'more'
    read = missing = 0
  }

  function restart(): Promise<boolean> {
    clear()
    return load()
  }

  function next(byUser: boolean): void {
    if (state.value === 'more' || (byUser && ['paused', 'failed'].includes(state.value))) void load()
  }

  /** A row on show has left the service's list, or is back in it: the pages behind it move, and none may be missed. */
  function shift(by: -1 | 1): void {
    missing -= by
    if (by < 0) read = Math.max(0, read - 1)
  }

  return reactive({ rows, total, state, load, clear, restart, next, shift })
}
