import { chunk, difference, sortBy } from 'lodash-es'
import { computed, reactive, ref, shallowReactive, type Ref } from 'vue'
import type { Id } from '@/contract/envelope'
import { atEachShowing } from '@/ui/core/page'
import { dataOf } from '@/ui/core/request/request'
import { useLatest } from '@/ui/kit/useLatest'
import { useDataFill } from '../useDataFill'
import type { RecordSource } from './source'

/** How many records one request looks up. */
const PAGE = 200

/**
 * The full records behind the entries in a field of the bid's data. An entry leaves the field only when the user
 * removes it, or when the service answers without its record.
 */
export function useChosenRecords<Row extends object, Entry>(
  entries: Ref<Entry[]>, { ask, idOf, entryOf, kinds = [], kindOf }: RecordSource<Row, Entry>, kind?: number,
) {
  const { bid, settle, settling } = useDataFill()
  const records = shallowReactive(new Map<Id, Row>())
  const loading = ref(false)
  const failed = ref(false)

  const rows = computed(() => entries.value.flatMap(entry => records.get(idOf(entry)) ?? []))
  /** All picked records are on show, though after a failure perhaps in an older state. */
  const complete = computed(() => entries.value.every(entry => records.has(idOf(entry))))
  const byId = computed(() => new Map(entries.value.map(entry => [idOf(entry), entry])))
  const entryFor = (row: Row) => byId.value.get(idOf(entryOf(row)))!

  const latest = useLatest()

  function remember(found: Row[]) {
    for (const row of found) records.set(idOf(entryOf(row)), row)
  }

  async function lookUp(): Promise<void> {
    const asked = entries.value.map(idOf)
    // Records that are on show can be used while they are looked up again.
    loading.value = asked.some(id => !records.has(id))
    failed.value = false
    try {
      const pages = await latest(settling(Promise.all(chunk(asked, PAGE).map(idList => ask(bid.entId, { idList, pageNum: 1, pageSize: PAGE }, kind)))))
      if (!pages) return
      const found = pages.map(page => dataOf(page).list)
      // An answer without a list is a failure. It mustn't pass for "all records were deleted", which would remove their entries.
      if (!found.every(list => !!list)) throw new Error('The answer has no records')
      const there = found.flat()
      remember(there)
      const gone = difference(asked, there.map(row => idOf(entryOf(row))))
      for (const id of gone) records.delete(id)
      if (gone.length) settle(() => { entries.value = entries.value.filter(entry => !gone.includes(idOf(entry))) })
    } catch {
      // The request layer has told the user of the failure.
      failed.value = true
    }
    loading.value = false
  }
  atEachShowing(() => void lookUp())

  /** Sorts records of several kinds by the order of their tabs. */
  function sorted(chosen: Entry[], found: Row[]): Entry[] {
    remember(found)
    if (!kindOf) return chosen
    return sortBy(chosen, (entry) => {
      const row = records.get(idOf(entry))
      return row ? kinds.findIndex(({ value }) => value === kindOf(row)) : kinds.length
    })
  }

  function choose(chosen: Entry[], found: Row[]) {
    entries.value = sorted(chosen, found)
    // A picked record may have been deleted while the picker was open.
    if (entries.value.some(entry => !records.has(idOf(entry)))) void lookUp()
  }

  function remove(row: Row) {
    const id = idOf(entryOf(row))
    entries.value = entries.value.filter(entry => idOf(entry) !== id)
  }

  return reactive({ entries, rows, records, loading, failed, complete, entryFor, lookUp, sorted, choose, remove })
}
