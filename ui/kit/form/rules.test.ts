/*
 * Covers the choice of rules by field type and the notion of "filled" that their validators rest
 * on. The last test joins both, running a validator that `getRules` made.
 */
import { expect, it } from 'vitest'
import type { FormField } from './field'
import { getRules, isFilled } from './rules'

// Two rows carry rules of their own: the slot ignores them, whereas the credit code gives up its
// built-in check for them.
it.each<[Omit<FormField, 'prop'>, unknown]>([
  [{}, []],
  [{ required: true }, { message: '请输入名称', trigger: 'blur' }],
  [{ required: true, type: 'select' }, { message: '请选择名称', trigger: 'change' }],
  [{ required: true, type: 'switch' }, { message: '必填项', trigger: 'blur' }],
  [{ required: true, type: 'component', selectType: true }, { message: '请选择名称', trigger: 'change' }],
  [{ required: true, type: 'component', requiredPrompt: '请上传图片' }, { message: '请上传图片', trigger: 'blur' }],
  [{ required: true, type: 'slot', message: '请上传', rules: { min: 2 } }, { message: '请上传', trigger: 'blur' }],
  [{ type: 'mobile' }, { required: false, trigger: 'blur', validator: expect.any(Function) }],
  [{ type: 'credit-code', rules: { min: 2 } }, { min: 2 }],
])('makes the rules of a field with %o', (field, rules) => {
  // A single rule is compared by the members listed, as its validator is a new function each time.
  // A list has to match as a whole.
  expect(getRules({ prop: 'name', ...field }, '名称')).toEqual(Array.isArray(rules) ? rules : expect.objectContaining(rules))
})

// The third member is the field's type: `false` counts as filled in general, but not for a
// checkbox.
it.each([
  ['   ', false], [0, true], [null, false], [{}, false], [{ id: 1 }, true], [[], false], [[{}], false], [[0], true],
  [{ fileName: 'a.pdf', percent: 40 }, false], [[{ fileName: 'a.pdf', fileId: 7 }], true],
  [false, true], [false, false, 'checkbox'], [['2025-03-12', ''], false, 'daterange'], [['2025-03-12', '2025-03-13'], true, 'daterange'],
])('%j is filled: %s', (value, filled, type?: string) => {
  expect(isFilled(value, type)).toBe(filled)
})

it('counts a field with a chosen option as filled, whatever the option\'s value', () => {
  // `null` passes only because an option offers it; the empty text is no option's value and fails.
  const rule = getRules({ prop: 'group', type: 'select', required: true, options: [{ value: null, label: '不分组' }] })
  expect(rule).toSatisfy(({ validator }) => validator({}, null) && !validator({}, ''))
})
