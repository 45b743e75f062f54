import { watch } from 'vue'
import { isSameValue } from '@/ui/kit/form/isSameValue'
import { useEditConfirm } from './useEditConfirm'

/** Marks the page as edited while one of the stored values stands otherwise in its form. */
export function useEditMark<Form extends object>(entered: () => Form | undefined, stored: () => Form | undefined): void {
  const { isEdit } = useEditConfirm()

  function differs(): boolean {
    const form = entered()
    const record = stored()
    return !!form && !!record && (Object.keys(record) as (keyof Form)[]).some(key => !isSameValue(form[key], record[key]))
  }
  watch(differs, (edited) => { isEdit.value = edited }, { immediate: true })
}
