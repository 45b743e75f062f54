// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import LhSwitch from './LhSwitch.vue'

// The style modules have nothing to do with events, so empty modules take their place.
vi.mock('element-plus/es/components/base/style/css', () => ({}))
vi.mock('element-plus/es/components/switch/style/css', () => ({}))

it('reports what the user does, and nothing by itself', async () => {
  const wrapper = mount(LhSwitch, { props: { activeValue: 1, inactiveValue: 2 } })
  // 7 is neither of the two values, yet no event may come before the click, which then reports 1.
  await wrapper.setProps({ value: 7 })
  expect(wrapper.emitted('input')).toBeUndefined()
  await wrapper.get('.el-switch').trigger('click')
  expect(wrapper.emitted('input')).toEqual([[1]])
  // Hands the reported 1 back as the value, so that the next click turns it to 2.
  await wrapper.setProps({ value: 1 })
  await wrapper.get('.el-switch').trigger('click')
  expect(wrapper.emitted('input')).toEqual([[1], [2]])
})
