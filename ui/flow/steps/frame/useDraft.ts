import { cloneDeep, pick } from 'lodash-es'
import { ref, type Ref } from 'vue'
import { isSameValue } from '@/ui/kit/form/isSameValue'

/** What is entered into a form. A newer record changes only what the user has left alone. */
export function useDraft<Form extends object>() {
  const draft = ref({}) as Ref<Form>
  /** What the service has of it. */
  const kept = ref({}) as Ref<Form>
  let start = {} as Form

  function startFrom(values: Form) {
    for (const key of Object.keys(values) as (keyof Form)[]) {
      if (!isSameValue(draft.value[key], start[key])) continue
      draft.value[key] = cloneDeep(values[key])
      kept.value[key] = cloneDeep(values[key])
    }
    start = cloneDeep(values)
  }

  /** The service has taken what was entered by then. */
  function keep(sent: Form) {
    kept.value = pick(sent, Object.keys(kept.value)) as Form
  }

  return { draft, kept, startFrom, keep }
}
