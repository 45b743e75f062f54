import { cloneDeep } from 'lodash-es'
import { ref, type Ref } from 'vue'

/** Controls put a value into words of their own: 300 for "300", and an empty text for none. */
const gist = (value: unknown) => JSON.stringify(value, (_, part: unknown) => {
  if (part === '' || part === null) return undefined
  return typeof part === 'number' ? String(part) : part
})

/** What is entered into a form. A newer record changes only what the user has left alone. */
export function useDraft<Form extends object>() {
  const draft = ref({}) as Ref<Form>
  let start = {} as Form

  function startFrom(values: Form) {
    for (const key of Object.keys(values) as (keyof Form)[]) {
      if (gist(draft.value[key]) === gist(start[key])) draft.value[key] = cloneDeep(values[key])
    }
    start = cloneDeep(values)
  }

  return { draft, startFrom }
}
