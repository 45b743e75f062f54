import { cloneDeep, pick } from 'lodash-es'
import { ref, shallowRef, watch, type Ref } from 'vue'
import { isSameValue } from '@/ui/kit/form/isSameValue'

/** What is entered into a form. `stands` tells whether that is drawn. A newer record changes only what the user has left alone. */
export function useDraft<Form extends object>(stands: () => boolean) {
  const draft = ref({}) as Ref<Form>
  /** The same fields as the service has them. */
  const kept = ref({}) as Ref<Form>
  /** Taken from a record, and not yet seen by the form's controls. */
  const taken = shallowRef<(keyof Form)[]>([])

  function startFrom(values: Form) {
    // What was entered may have been stored, and only the answer lost.
    const untouched = (Object.keys(values) as (keyof Form)[])
      .filter(key => isSameValue(draft.value[key], kept.value[key]) || isSameValue(draft.value[key], values[key]))
    for (const key of untouched) {
      draft.value[key] = cloneDeep(values[key])
      kept.value[key] = cloneDeep(values[key])
    }
    taken.value = [...taken.value, ...untouched]
  }

  // A control may round or cut what it is given: no change by the user.
  watch(() => stands() && taken.value, (keys) => {
    if (!keys || !keys.length) return
    for (const key of keys) kept.value[key] = cloneDeep(draft.value[key])
    taken.value = []
  }, { flush: 'post' })

  /** The service has taken what was entered by then. */
  function keep(sent: Form) {
    kept.value = pick(sent, Object.keys(kept.value)) as Form
  }

  return { draft, kept, startFrom, keep }
}
