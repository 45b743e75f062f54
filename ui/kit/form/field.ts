import type { FormItemRule } from 'element-plus'
import type { ControlField, ControlType } from '../controls/field'

export type FormValues = Record<string, unknown>

/** A function type that also accepts functions with narrower arguments: a field knows what its own value looks like. */
type Loose<Arguments extends unknown[], Result> = { call(...given: Arguments): Result }['call']

/** One field of a form. Screens keep these lists; the form reads them and never changes them. */
export interface FormField<Form extends object = FormValues> extends ControlField {
  /** Path of the value in the form ("a.b" lies in a record of its own); also the name of the field's content area. */
  prop: string
  type?: ControlType | 'title' | 'slot' | 'member'
  label?: string | Loose<[form: Form], string>
  /** Used whenever the key is there, even if it is `undefined`. */
  default?: unknown
  required?: boolean
  /** Take the place of every rule that the type brings. */
  rules?: FormItemRule | FormItemRule[]
  /** What an empty required field says: `message` for the type "slot", `requiredPrompt` if the field is neither typed in nor chosen from a list. */
  message?: string
  requiredPrompt?: string
  /** A hidden field keeps its value, but is neither shown, checked nor formatted. */
  hidden?: boolean | Loose<[form: Form], boolean>
  disabled?: boolean | Loose<[form: Form], boolean>
  /** Width in 24ths of the row. */
  span?: number
  labelWidth?: string
  labelClass?: string
  /** Words right after the label. */
  tips?: string
  /** Words that an icon after the label shows. */
  tip?: string
  /** What is sent as the value. The members of an object are sent one by one; `false` leaves the field out. */
  outputFormat?: false | Loose<[value: unknown, form: Form], unknown>
  inputFormat?: Loose<[value: unknown], unknown>
  /** The keys that take the two ends of a range. */
  startProp?: string
  endProp?: string
}
