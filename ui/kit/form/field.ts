import type { FormItemRule } from 'element-plus'
import type { ControlField, ControlType } from '../controls/field'

export type FormValues = Record<string, unknown>

/** Takes any function whose arguments are more exact than these: a field knows what its own value looks like. */
type Loose<Arguments extends unknown[], Result> = { call(...given: Arguments): Result }['call']

/** One field of a form. Screens keep these lists; the form reads them and never changes them. */
export interface FormField<Form extends object = FormValues> extends ControlField {
  /** Path of the value in the form ("a.b" lies in a record of its own); also the name of the field's content area. */
  prop: string
  type?: ControlType | 'title' | 'slot' | 'member'
  label?: string | Loose<[form: Form], string>
  /** Counts whenever the key is there, even without a value. */
  default?: unknown
  required?: boolean
  /** Take the place of every rule that the type brings. */
  rules?: FormItemRule | FormItemRule[]
  /** What a required field says when it is empty: `slot` fields, and those that neither type nor choose. */
  message?: string
  requiredPrompt?: string
  /** A hidden field keeps its value, but is neither shown, checked nor formatted. */
  hidden?: boolean | Loose<[form: Form], boolean>
  disabled?: boolean | Loose<[form: Form], boolean>
  /** Columns of 24. */
  span?: number
  labelWidth?: string
  labelClass?: string
  /** Words right after the label. */
  tips?: string
  /** Words behind an icon after the label. */
  tip?: string
  /** How the value leaves the form: a record adds its members, `false` leaves the field out. */
  outputFormat?: false | Loose<[value: unknown, form: Form], unknown>
  inputFormat?: Loose<[value: unknown], unknown>
  /** Where a range puts its two ends. */
  startProp?: string
  endProp?: string
}
