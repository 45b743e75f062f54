import { computed, reactive, ref } from 'vue'
import type { Option } from './criterion'
import { useChoice } from './useChoice'

export type Range = [first: string, last: string]

interface Reading {
  /** What the service is told for an option. */
  read: (chosen: string) => Range
  /** And for a range of the user's own. An end that can't be read is empty. */
  readOwn?: (own: Range) => Range
  words: (own: Range) => string
}

/** One of several ranges, or one of the user's own. */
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
