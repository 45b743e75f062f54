export interface Option {
  label: string
  /** Empty for the option "全部". */
  value: string
}

/** A filter of the search. */
export interface Criterion {
  title: string
  /** What is chosen, in words; empty while the filter isn't set. A new array counts as a change, even with the same words. */
  label: string | string[]
  /** What is sent to the service; for a range, its two ends. */
  getValue: () => string | string[]
  clearValue: () => void
}

/** A filter, or a part of one, whose options stand in a row. */
export interface Row {
  options: Option[]
  isChosen: (value: string) => boolean
  /** Whether the options that belong to this one are shown below, such as the cities of a province. */
  isOpen?: (value: string) => boolean
  choose: (value: string) => void
}
