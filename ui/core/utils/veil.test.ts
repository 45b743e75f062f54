// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { veil } from './veil'

it('keeps the keyboard from what it covers', () => {
  const press = () => document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }))
  const lift = veil()
  expect(press()).toBe(false)
  lift()
  expect(press()).toBe(true)
})
