import { computed, useModel, type WritableComputedRef } from 'vue'

/** The events of a component that has a value: `defineEmits<ValueEvents<string>>()`. */
export interface ValueEvents<Value> {
  'input': [value: Value]
  'update:value': [value: Value]
}

/**
 * The component's value as one writable reference: it follows the property `value` and reports each
 * change, so that both `v-model:value="x"` and `:value="x" @input="…"` work. Without a bound value the
 * component keeps its own.
 */
export function useValue<Props extends { value?: unknown }>(
  props: Props,
  emit: (event: 'input', value: Exclude<Props['value'], undefined>) => void,
): WritableComputedRef<Props['value'], Exclude<Props['value'], undefined>>
/** The same for components whose value has a generic type. */
export function useValue<Value extends string | number>(
  props: { readonly value?: Value },
  emit: (event: 'input', value: Value) => void,
): WritableComputedRef<Value | undefined, Value>
export function useValue(props: { value?: unknown }, emit: (event: 'input', value: unknown) => void) {
  const model = useModel(props, 'value')
  return computed({
    get: () => model.value,
    set: (value) => {
      model.value = value
      emit('input', value)
    },
  })
}
