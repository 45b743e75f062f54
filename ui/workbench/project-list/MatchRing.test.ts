// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import MatchRing from './MatchRing.vue'

// 99.6 stays at 99 instead of being rounded up to 100, although 87.5 becomes 88.
it.each([[0, '0分'], [87.5, '88分'], [99.6, '99分'], [100, '100分']])('shows a match of %s percent as %s', (percentage, text) => {
  expect(mount(MatchRing, { props: { percentage } }).text()).toBe(text)
})
