/*
 * Turns a field's description into the rules that Element Plus runs. `getRules` picks them by
 * type, `getDraftRules` reuses that choice without the duty to fill in, and `isFilled` decides for
 * required fields whether a value is there at all.
 */
import type { FormItemRule } from 'element-plus'
import { isEmpty, isPlainObject } from 'lodash-es'
import {
  creditCodeValidator, emailValidator, idCardValidator, landlineValidator, mobileAndLandlineValidator, mobileValidator, passwordValidator,
  type Validator,
} from '@/ui/core/utils/validators'
import { faultOf, staysAsTyped } from '../controls/faults'
import { isChosen, isOffered, isRange, isTyped, type ControlField } from '../controls/field'
import { isStored } from '../uploads/files'
import type { FormField } from './field'

/** Types whose values are always checked, required or not. */
const checks: Partial<Record<string, (required?: boolean) => Validator>> = {
  'credit-code': creditCodeValidator,
  'id-card': idCardValidator,
  'phone': mobileAndLandlineValidator,
  'mobile': mobileValidator,
  'landline': landlineValidator,
  'email': emailValidator,
  'password': passwordValidator,
}

export function getRules<Form extends object>(field: FormField<Form>, label = '', options = field.options ?? []): FormItemRule | FormItemRule[] {
  const { rules, type = 'input', required = false, requiredPrompt, message } = field
  const check = checks[type]
  // An undefined message falls back to the default, so callers may pass on `message` or
  // `requiredPrompt` unchecked.
  const fill = (message = '必填项', trigger = 'blur') => ({
    required, message, trigger,
    // An option's value may itself look empty, such as `null`; choosing it still has to satisfy a
    // required select.
    validator: (_: unknown, value: unknown) => isFilled(value, type) || (type === 'select' && isOffered(value, field, options)),
  })
  // Stands before `rules`, so a slot answers only to `required` and `message`.
  if (type === 'slot') return required ? fill(message) : []
  if (rules) return rules
  if (check) return { required, validator: check(required), trigger: 'blur' }
  const filled = isTyped(field) ? fill(`请输入${label}`) : isChosen(field) ? fill(`请选择${label}`, 'change') : fill(requiredPrompt)
  // The check for readable input holds for optional fields too; being required just adds a second
  // rule.
  if (staysAsTyped(field)) return [{ validator: readable(field), trigger: 'blur' }, ...required ? [filled] : []]
  return required ? filled : []
}

/** A draft may lack anything, but takes nothing that can't be read. */
export function getDraftRules<Form extends object>(...[field, ...further]: Parameters<typeof getRules<Form>>): FormItemRule[] {
  // Rules of the field's own come through `getRules` untouched, so those marked as required are
  // removed here.
  return [getRules({ ...field, required: false }, ...further)].flat().filter(rule => !rule.required)
}

const readable = (field: ControlField): Validator => (_rule, value, callback) => {
  const fault = faultOf(value, field)
  callback(fault ? new Error(fault) : undefined)
}

/** Blanks, objects without members, files on their way and half a range don't count as filled. */
export function isFilled(value: unknown, type?: string): boolean {
  if (typeof value === 'string') return value.trim() !== ''
  // A range needs both ends, while one filled item is enough for any other list: [0] is filled,
  // [{}] is not.
  if (Array.isArray(value)) return isRange({ type }) ? value.length === 2 && value.every(end => isFilled(end)) : value.some(item => isFilled(item))
  // A record with `fileName` is a file, and counts only once it is stored: one at 40 percent
  // doesn't.
  if (isPlainObject(value)) return 'fileName' in Object(value) ? isStored(Object(value)) : !isEmpty(value)
  // 0 and `false` are values like any other, except that an unticked checkbox is not filled.
  return value != null && !(type === 'checkbox' && value === false)
}
