import { computed, watch, type ComputedRef } from 'vue'
import { usePage } from '@/ui/core/page'
import { editMark } from '@/ui/core/stores/edit-marks'
import { isSameValue } from './isSameValue'

/** Marks the page as edited while its form holds another value than the stored record, and tells whether it does. */
export function useEditMark<Form extends object>(entered: () => Form | undefined, stored: () => Form | undefined): ComputedRef<boolean> {
  const mark = editMark(usePage().path)
  const edited = computed(() => {
    const form = entered()
    const record = stored()
    return !!form && !!record && (Object.keys(record) as (keyof Form)[]).some(key => !isSameValue(form[key], record[key]))
  })
  watch(edited, (now) => { mark.value = now }, { immediate: true })
  return edited
}
