import { until } from '@vueuse/core'
import type { FormInstance } from 'element-plus'
import { nextTick, type Ref } from 'vue'

/** What the items of a form say against their values. */
export function useFaults(form: Readonly<Ref<FormInstance | null>>) {
  const itemsThatAre = (state: 'error' | 'validating') => form.value?.fields.filter(item => item.validateState === state) ?? []

  /** Controls check whatever value reaches them, so a new record's empty fields are on their way to a fault. */
  async function clearValidate(props?: string | string[]) {
    await nextTick()
    await until(() => itemsThatAre('validating').length).toBe(0)
    form.value?.clearValidate(props)
  }

  /** Not every control tells its item of a new value: those in slots, trees and uploads don't. */
  function checkAgain() {
    // The item shows what is wrong; here nobody waits for it.
    for (const item of itemsThatAre('error')) item.validate('').catch(() => {})
  }

  return { clearValidate, checkAgain }
}
