/*
 * Tests `expiryOf` just beside its limits: 30.9 days are cut to 30, still near, and 0.9 to 0,
 * past.
 */
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { expiryOf } from './expiry'

it.each([
  [undefined, 'far'], ['', 'far'], ['soon', 'past'],
  [31.1, 'far'], [30.9, 'near'], [1.1, 'near'], [0.9, 'past'], [-40, 'past'],
])('judges a paper that runs out in %s days as %s', (left, expiry) => {
  expect(expiryOf(typeof left === 'number' ? dayjs().add(left * 24, 'hour').format() : left)).toBe(expiry)
})
