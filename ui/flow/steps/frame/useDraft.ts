import { cloneDeep, pick } from 'lodash-es'
import { ref, shallowRef, watch, type Ref } from 'vue'
import { isSameValue } from '@/ui/kit/form/isSameValue'

/** The values in a form. A newer record replaces only those that the user hasn't changed. `stands` tells whether the form is on the page. */
export function useDraft<Form extends object>(stands: () => boolean) {
  const draft = ref({}) as Ref<Form>
  /** The form's fields as the service has them, to tell what the user has changed. */
  const kept = ref({}) as Ref<Form>
  /** Fields with new values from a record that the form's controls haven't received yet. */
  const taken = shallowRef<(keyof Form)[]>([])

  function startFrom(values: Form) {
    // A value that the record has by now counts as unchanged, too: it may have been stored, and only the answer lost.
    const untouched = (Object.keys(values) as (keyof Form)[])
      .filter(key => isSameValue(draft.value[key], kept.value[key]) || isSameValue(draft.value[key], values[key]))
    for (const key of untouched) {
      draft.value[key] = cloneDeep(values[key])
      kept.value[key] = cloneDeep(values[key])
    }
    taken.value = [...taken.value, ...untouched]
  }

  // A control may round or shorten the value that it receives, which is no change by the user.
  watch(() => stands() && taken.value, (keys) => {
    if (!keys || !keys.length) return
    for (const key of keys) kept.value[key] = cloneDeep(draft.value[key])
    taken.value = []
  }, { flush: 'post' })

  /** Notes which values the service has stored. */
  function keep(sent: Form) {
    kept.value = pick(sent, Object.keys(kept.value)) as Form
  }

  return { draft, kept, startFrom, keep }
}
