export interface Option {
  label: string
  /** Empty for all. */
  value: string
}

/** One thing to narrow a search by. */
export interface Criterion {
  title: string
  /** What is chosen, in words. Empty while it narrows nothing; each new list counts as a change. */
  label: string | string[]
  /** What the service is told: of a range, its two ends. */
  getValue: () => string | string[]
  clearValue: () => void
}

/** A criterion, or a part of one, that is chosen in a row of options. */
export interface Row {
  options: Option[]
  isChosen: (value: string) => boolean
  /** Whether what belongs to the option is on show below. */
  isOpen?: (value: string) => boolean
  choose: (value: string) => void
}
