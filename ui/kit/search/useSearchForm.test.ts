/*
 * Runs the search form's composable without a component, with a spy in place of the component's
 * emit. One test follows values from the fields' defaults through formatting, setting and reset;
 * the other follows options from the first requests through later renewals. Each test builds its
 * own form, so the steps within a test depend on their order, but the tests don't depend on each
 * other.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { SearchField } from './fields'
import { useSearchForm } from './useSearchForm'

function setUp(fields: SearchField[]) {
  // The composable runs inside an effect scope, which owns its watchers and computed values as a
  // component would.
  const emit = vi.fn()
  return { emit, ...effectScope().run(() => useSearchForm({ fields }, emit))! }
}

it('reports ranges by their ends, formats the rest and leaves hidden fields out', () => {
  const days = ['2025-06-01', '2025-06-30']
  const { methods, form, emit } = setUp([
    { type: 'datetotimerange', startProp: 'from', endProp: 'to', default: days },
    { type: 'datetimerange', startProp: 'openFrom', endProp: 'openTo' },
    { type: 'daterange', prop: 'days', default: days },
    { prop: 'amount', default: 3, outputFormat: (amount: number) => ({ least: amount, most: amount * 2 }) },
    { prop: 'note', default: 'x', outputFormat: false },
    { prop: 'secret', default: 'y', hidden: form => form.amount === 3 },
    { type: 'checkbox-group', prop: 'kinds' },
  ])
  // The amount 3 becomes `least` 3 and `most` 6 in place of its own key, and also hides `secret`.
  // Whole days stretch from the first second to the last; an unset range gives empty strings, an
  // unset checkbox group an empty list.
  expect(methods.getFormValues({ format: true, hidden: false })).toEqual({
    from: '2025-06-01 00:00:00', to: '2025-06-30 23:59:59', openFrom: '', openTo: '', days, least: 3, most: 6, kinds: [],
  })

  // Null leaves `note` at "x", and a key without a field is dropped. With 5 as the amount,
  // `secret` is no longer hidden.
  methods.setFormValues({ amount: 5, note: null, unknown: 1 })
  expect(form.value).toMatchObject({ amount: 5, note: 'x' })
  expect(form.value).not.toHaveProperty('unknown')
  expect(methods.getFormValues({ format: true, hidden: false })).toHaveProperty('secret', 'y')
  // Forgets the events so far, so that the list below holds those of the reset alone, in their
  // order.
  emit.mockClear()
  methods.reset()
  expect(emit.mock.calls.map(([event]) => event)).toEqual(['update:value', 'input', 'reset'])
  expect(form.value.amount).toBe(3)
})

it('takes options from where the field says, and asks again whenever their list is opened', async () => {
  const list = [{ value: 1 }]
  const more = [...list, { value: 2 }]
  // The replies in turn: an object instead of a list, one entry, two entries, then null for every
  // further call.
  const refused = vi.fn().mockResolvedValueOnce({ data: {} }).mockResolvedValueOnce({ data: list }).mockResolvedValueOnce({ data: more }).mockResolvedValue({ data: null })
  const { options, loading, renew } = setUp([
    { prop: 'whole', request: async () => list },
    { prop: 'part', request: async () => ({ data: { list } }), requestDataKey: 'data.list' },
    { prop: 'refused', request: refused, requestDataKey: 'data' },
    { prop: 'failed', request: async () => { throw new Error('refused') } },
  ])
  // Requests start during setup, so this must be read before the promises settle.
  expect(loading.failed).toBe(true)
  await flushPromises()
  expect(options).toEqual({ whole: list, part: list, refused: [] })
  expect(loading.failed).toBe(false)

  // The third renewal gets null, and the two entries from the second stay.
  for (const offered of [list, more, more]) {
    renew({ prop: 'refused', request: refused, requestDataKey: 'data' })
    await flushPromises()
    expect(options.refused).toEqual(offered)
  }
})
