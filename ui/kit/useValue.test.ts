// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { useValue } from './useValue'

const Counter = defineComponent({
  props: { value: { type: Number, default: 0 } },
  emits: ['input', 'update:value'],
  setup(props, { emit }) {
    const value = useValue(props, emit)
    return () => h('button', { onClick: () => value.value++ }, value.value)
  },
})

// The same steps run for both ways of binding, as `useValue` sends both events for a change.
it.each([
  ['v-model:value', 'onUpdate:value'],
  [':value with @input', 'onInput'],
])('follows a value bound with %s', async (_, listener) => {
  // The owner answers each change with ten times the value: a click turns 4 into 5, and 50 comes
  // back. Showing 50 proves that the bound value wins over the component's own.
  const counter = mount(Counter, {
    props: { value: 4, [listener]: (value: number) => counter.setProps({ value: value * 10 }) },
  })
  await counter.trigger('click')
  expect(counter.text()).toBe('50')
  await counter.setProps({ value: 1 })
  expect(counter.text()).toBe('1')
})

it('keeps its own value while none is bound, and reports each change once', async () => {
  const input = vi.fn()
  const counter = mount(Counter, { props: { onInput: input } })
  await counter.trigger('click')
  await counter.trigger('click')
  expect(counter.text()).toBe('2')
  // Counting starts from the default 0. A change that was reported twice would appear here as a
  // repeated entry.
  expect(input.mock.calls).toEqual([[1], [2]])
})
