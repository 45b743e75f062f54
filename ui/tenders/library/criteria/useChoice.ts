import { computed, reactive, ref } from 'vue'
import type { Option } from './criterion'

interface More {
  /** Turns the chosen option into what is sent to the service. */
  read?: (chosen: string) => string | string[]
  initial?: string
}

/** A filter with several options, one of which is chosen. */
export function useChoice(title: string, options: Option[], { read = chosen => chosen, initial = '' }: More = {}) {
  const chosen = ref(initial)

  return reactive({
    title, options, chosen,
    label: computed(() => options.find(({ value }) => value === chosen.value && value !== initial)?.label ?? ''),
    isChosen: (value: string) => value === chosen.value,
    choose: (value: string) => { chosen.value = value },
    getValue: () => read(chosen.value),
    clearValue: () => { chosen.value = initial },
  })
}
