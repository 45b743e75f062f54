/*
 * Checks both directions of a form's values: `formatValues` for what a request is sent,
 * `initialValues` for what a new form starts with.
 */
import { expect, it } from 'vitest'
import type { FormField } from './field'
import { formatValues, initialValues } from './values'

// In the last row only the start lacks a time. The end already contains 23:59:59 and must not get
// it twice.
it.each<[string, FormField, unknown, object]>([
  ['a plain value stays at its path', { prop: 'a.b' }, 1, { a: { b: 1 } }],
  ['a record adds its members', { prop: 'a', outputFormat: (value: number) => ({ x: value, y: value + 1 }) }, 1, { x: 1, y: 2 }],
  ['anything else goes to the path', { prop: 'a', outputFormat: (value: number[]) => value.join() }, [1, 2], { a: '1,2' }],
  ['false leaves the field out', { prop: 'a', outputFormat: false }, 1, {}],
  ['a range without names stays a list', { prop: 'a', type: 'daterange' }, ['2024-01-01', '2024-01-31'], { a: ['2024-01-01', '2024-01-31'] }],
  ['a range is split', { prop: 'a', type: 'daterange', startProp: 's', endProp: 'e' }, ['2024-01-01', '2024-01-31'], { s: '2024-01-01', e: '2024-01-31' }],
  ['an empty range gives two empty texts', { prop: 'a', type: 'daterange', startProp: 's', endProp: 'e' }, null, { s: '', e: '' }],
  ['whole days get their times', { prop: 'a', type: 'datetotimerange', startProp: 's', endProp: 'e' }, ['2024-01-01', '2024-01-31 23:59:59'],
    { s: '2024-01-01 00:00:00', e: '2024-01-31 23:59:59' }],
])('%s', (_, field, value, output) => {
  // Builds the form around the value by the field's path: "a.b" with 1 becomes { a: { b: 1 } },
  // and a plain "a" takes the value directly.
  const [top, inner] = field.prop.split('.')
  expect(formatValues([field], { [top!]: inner ? { [inner]: value } : value })).toEqual(output)
})

it('starts from the values that are there, and from the defaults of all other fields', () => {
  // The fields differ in where their start comes from: no default, one that is explicitly
  // `undefined`, one that the type implies, and a title that has no value at all.
  const fields: FormField[] = [
    { prop: 'plain' }, { prop: 'none', default: undefined }, { prop: 'ticks', type: 'checkbox-group' },
    { prop: 'list', default: [1, 2, 3] }, { prop: 'deep.kept', default: 'a' }, { prop: 'deep.lost', default: 'b' }, { prop: 'unset', default: 'c' },
    { prop: 'heading', type: 'title' },
  ]
  // The brought [9] replaces [1, 2, 3] as a whole; merged by item it would be [9, 2, 3]. A brought
  // `undefined` leaves the default "c" standing, while `null` is kept, even under a key without a
  // field. The strict comparison matters for `none`, whose key must exist although its value is
  // `undefined`.
  expect(initialValues(fields, { list: [9], deep: { lost: 'new' }, unset: undefined, stray: null }))
    .toStrictEqual({ plain: '', none: undefined, ticks: [], list: [9], deep: { kept: 'a', lost: 'new' }, unset: 'c', stray: null })
})
