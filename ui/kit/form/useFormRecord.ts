import { isEqual } from 'lodash-es'
import { reactive, shallowRef, toRef, watch } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { atEachShowing, usePage } from '@/ui/core/page'
import { useAnswer } from '../useAnswer'
import { useLatest } from '../useLatest'

/**
 * Loads the stored record that a whole page is a form for: at each showing of the page, unless something was typed there.
 * `take` gets the record whenever it has changed, and the former one.
 */
export function useFormRecord<Data>(
  ask: () => Promise<ResponseEnvelope<Data>>, isEdited: () => boolean, take: (record: Data, before?: Data) => void,
) {
  const { shown } = usePage()
  const answer = useAnswer(ask)
  const data = shallowRef<Data>()
  /** The record as it was loaded, as long as nothing has been typed into the form since. */
  let known: Data | undefined
  const latest = useLatest()
  // An answer on its way is dropped: it is older than what is typed now, also once that has been saved.
  watch(isEdited, (edited) => {
    if (!edited) return
    known = undefined
    void latest(Promise.resolve())
  })

  async function load(): Promise<void> {
    if (!await latest(answer.load()) || !shown.value || isEdited() || isEqual(answer.data, known)) return
    const before = data.value
    known = data.value = answer.data
    take(answer.data!, before)
  }
  atEachShowing(() => { if (!isEdited()) void load() })

  return reactive({ data, loading: toRef(answer, 'loading'), failed: toRef(answer, 'failed'), forbidden: toRef(answer, 'forbidden'), load })
}
