import { until } from '@vueuse/core'
import type { FormInstance } from 'element-plus'
import { nextTick, type Ref } from 'vue'

/** Clears a form's messages about wrong values, or checks whether they still hold. */
export function useFaults(form: Readonly<Ref<FormInstance | null>>) {
  const itemsThatAre = (state: 'error' | 'validating') => form.value?.fields.filter(item => item.validateState === state) ?? []

  /** Waits for running checks first: controls check every value that they get, and would complain of a new record's empty fields afterwards. */
  async function clearValidate(props?: string | string[]) {
    await nextTick()
    await until(() => itemsThatAre('validating').length).toBe(0)
    form.value?.clearValidate(props)
  }

  /** Not every control tells its item of a new value: those in slots, trees and uploads don't. */
  function checkAgain() {
    // The form item itself shows what is wrong, so a failed check needs no handling here.
    for (const item of itemsThatAre('error')) item.validate('').catch(() => {})
  }

  return { clearValidate, checkAgain }
}
