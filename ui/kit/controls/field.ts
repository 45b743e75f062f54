import { get } from 'lodash-es'
import type { Component } from 'vue'

const INPUT_TYPES = [
  'input', 'credit-code', 'id-card', 'textarea', 'password', 'input-number', 'phone', 'mobile', 'landline', 'email', 'bank-input',
] as const

const SELECT_TYPES = [
  'tree', 'select', 'long-select', 'cascader', 'date', 'datetime', 'daterange', 'datetotimerange', 'datetimerange', 'year', 'month', 'time',
  'timerange', 'radio-group', 'checkbox-group', 'checkbox-button-group', 'checkbox',
] as const

const RANGE_TYPES = ['daterange', 'datetotimerange', 'datetimerange', 'timerange'] as const

const LIST_TYPES = ['checkbox-group', 'checkbox-button-group', 'tree'] as const

export type ControlType = typeof INPUT_TYPES[number] | typeof SELECT_TYPES[number] | 'switch' | 'text' | 'component'

/** What a form field and a search field have in common: everything that decides how their control looks. */
export interface ControlField {
  /** A `ControlType`; forms and searches name further ones. Anything else is a one-line text box. */
  type?: string
  /** Settings of the control, over its usual ones. They can't change what the type itself stands for, such as formats and lengths. */
  attrs?: Record<string, unknown>
  /** Handlers for the control's own events. */
  on?: Record<string, (...payload: never[]) => unknown>
  options?: readonly object[]
  /** Loads the options: at once, and again when the list is opened, in a form only if it is still empty. */
  request?(params: object): Promise<unknown>
  requestParams?: object
  /** Where the options lie in the reply. */
  requestDataKey?: string
  /** Names of the members of an option that hold its value and its text. */
  props?: { value?: string, label?: string }
  /** Text beside a single check box. */
  checkboxLabel?: string
  /** What the type "component" draws: given `value`, `placeholder`, `disabled` and `readonly`, it reports with `input`. */
  component?: Component
  /** For the type "component": its user is asked with "请输入" (`inputType`) or "请选择" (`selectType`). */
  inputType?: boolean
  selectType?: boolean
}

const oneOf = (types: readonly string[], type = 'input') => types.includes(type)

export const isTyped = (field: ControlField) => field.inputType || oneOf(INPUT_TYPES, field.type)
export const isChosen = (field: ControlField) => field.selectType || oneOf(SELECT_TYPES, field.type)
export const isRange = (field: ControlField) => oneOf(RANGE_TYPES, field.type)
/** Whether the field's value is a list, at first an empty one. */
export const isList = (field: ControlField) => oneOf(LIST_TYPES, field.type)

export function getPlaceholder(field: ControlField, label = ''): unknown {
  if (field.attrs && Object.hasOwn(field.attrs, 'placeholder')) return field.attrs.placeholder
  if (isTyped(field)) return `请输入${label}`
  return isChosen(field) ? `请选择${label}` : undefined
}

/** Whether one of the options stands for the value, be it an empty one. */
export function isOffered(value: unknown, { props }: ControlField, options: readonly object[]): boolean {
  return options.some(option => get(option, props?.value || 'value') === value)
}

/** The values that a select takes for "nothing chosen". */
export function emptyValues(field: ControlField, options: readonly object[]): unknown[] {
  return [undefined, ...['', null].filter(empty => !isOffered(empty, field, options))]
}
