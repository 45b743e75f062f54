import { cloneDeep, get, isPlainObject, mergeWith, set } from 'lodash-es'
import { isList, isRange } from '../controls/field'
import type { FormField } from './field'

/** Adds the members of one record to another, at any depth; a list is taken whole, never item by item. */
function add<Target extends object, Source extends object>(target: Target, source: Source): Target & Source {
  return mergeWith(target, source, (_, value) => Array.isArray(value) ? cloneDeep(value) : undefined)
}

export const hasValue = ({ type }: { type?: string }) => type !== 'title'

/** What a new form starts from: the defaults of its fields under the values that the caller brings. */
export function initialValues<Form extends object>(fields: readonly FormField<Form>[], brought: Form): Form {
  const values = {}
  for (const field of fields.filter(hasValue)) {
    const usual = isList(field) ? [] : field.type === 'switch' ? false : ''
    set(values, field.prop, Object.hasOwn(field, 'default') ? cloneDeep(field.default) : usual)
  }
  return add(values, brought)
}

/** The values as a request takes them. */
export function formatValues<Form extends object>(fields: readonly FormField<Form>[], form: Form): object {
  const result = {}
  for (const field of fields.filter(hasValue)) {
    const { prop, outputFormat, startProp, endProp } = field
    const value: unknown = get(form, prop)
    if (outputFormat === false) continue
    if (outputFormat) {
      const output = outputFormat(value, form)
      if (isPlainObject(output)) add(result, Object(output))
      else set(result, prop, output)
    } else if (isRange(field) && startProp && endProp) {
      const [start, end] = Array.isArray(value) ? value : []
      const untimed = field.type === 'datetotimerange'
      set(result, startProp, untimed ? withTime(start, '00:00:00') : start ?? '')
      set(result, endProp, untimed ? withTime(end, '23:59:59') : end ?? '')
    } else {
      set(result, prop, value)
    }
  }
  return cloneDeep(result)
}

function withTime(day: string | undefined, time: string): string {
  return !day || day.includes(time) ? day ?? '' : `${day} ${time}`
}
