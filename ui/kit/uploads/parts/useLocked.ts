import { formContextKey } from 'element-plus'
import { computed, inject, type ComputedRef } from 'vue'

/** An upload field is locked by its own `disabled` and by that of the form around it. */
export function useLocked(props: { disabled?: boolean }): ComputedRef<boolean> {
  const form = inject(formContextKey, undefined)
  return computed(() => Boolean(props.disabled || form?.disabled))
}
