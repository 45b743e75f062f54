// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { veil } from './veil'

it('keeps keyboard and pointer from what it covers, and explains itself only when it lasts', () => {
  vi.useFakeTimers()
  // dispatchEvent returns false once a listener has prevented the default, which works only for a
  // cancelable event. So false means that the key was swallowed.
  const press = () => document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }))
  const covered = () => [document.querySelector('.window-cover') !== null, document.querySelector('.el-loading-mask') !== null]
  const lift = veil()
  // The cover blocks at once, while the visible mask waits for the 250 milliseconds advanced
  // below.
  expect([press(), covered()]).toEqual([false, [true, false]])
  vi.advanceTimersByTime(250)
  expect(covered()).toEqual([true, true])
  lift()
  expect([press(), document.querySelector('.window-cover')]).toEqual([true, null])
  vi.useRealTimers()
})
