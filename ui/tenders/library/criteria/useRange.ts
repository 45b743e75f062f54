import { computed, reactive, ref } from 'vue'
import type { Option } from './criterion'
import { useChoice } from './useChoice'

export type Range = [first: string, last: string]

interface Reading {
  /** Turns an option into the range that is sent to the service. */
  read: (chosen: string) => Range
  /** Turns a typed range into the one that is sent to the service. An end that can't be read becomes empty. */
  readOwn?: (own: Range) => Range
  words: (own: Range) => string
}

/** A filter with several ranges to choose from, or a range that the user types. */
export function useRange(title: string, options: Option[], { read, readOwn = own => own, words }: Reading) {
  const offered = useChoice(title, options, { read })
  const own = ref<Range>(['', ''])
  const isOwn = computed(() => readOwn(own.value).some(Boolean))

  function choose(value: string) {
    own.value = ['', '']
    offered.choose(value)
  }

  function chooseOwn(range: Range) {
    offered.clearValue()
    own.value = range
  }

  return reactive({
    title, options, own, isOwn, choose, chooseOwn,
    chosen: computed(() => isOwn.value ? undefined : offered.chosen),
    label: computed(() => isOwn.value ? words(own.value) : offered.label),
    getValue: () => isOwn.value ? readOwn(own.value) : offered.getValue(),
    clearValue: () => choose(''),
  })
}
