import type { StyleValue } from 'vue'
import type { ControlField, ControlType } from '../controls/field'

export type FormValues = Record<string, unknown>

/** Written as a method's type, so that a function may declare the narrower type of the values that it gets. */
type Format = { from(value: unknown, form: FormValues): unknown }['from']

/** A field of a search form. Screens keep a list of them; the form never changes it. `Key` are the keys that the list's request knows. */
export interface SearchField<Key extends string = string> extends ControlField {
  /** The value's key; a range with `startProp` and `endProp` needs none. */
  prop?: Key
  label?: string
  labelWidth?: string
  tip?: string
  /** "slot" is drawn by the screen, in the area named after `prop`. */
  type?: Exclude<ControlType, 'text'> | 'slot'
  default?: unknown
  hidden?: boolean | ((form: FormValues) => boolean)
  disabled?: boolean | ((form: FormValues) => boolean)
  permission?: unknown
  /** Width in 24ths of the row. */
  span?: number
  style?: StyleValue
  /** What is searched for by the value. The members of an object are sent one by one; `false` leaves the field out. */
  outputFormat?: false | Format
  inputFormat?(value: unknown): unknown
  /** The keys that take the two ends of a range. */
  startProp?: Key
  endProp?: Key
}

/** Where the form keeps the field's value: ranges without a `prop` must not share one. */
export function keyOf({ prop, startProp, endProp }: SearchField): string {
  return prop || `${startProp}~${endProp}`
}
