/*
 * Shows which differences count as a change, trying every pair in both orders.
 */
import { expect, it } from 'vitest'
import { isSameValue } from './isSameValue'

// Two texts are compared as written, so "12.20" differs from "12.2"; an emptied list item still
// takes up its place.
it.each<[one: unknown, other: unknown, same: boolean]>([
  [300, '300.00', true], [5000, '5,000.00', true], ['12', 12, true], ['12.20', '12.2', false], ['12a', 12, false], [0, '', false], ['', undefined, true],
  [[{ fee: '0.50', remark: '' }], [{ fee: 0.5 }], true], [{ remark: 'v1.10' }, { remark: 'v1.1' }, false], [[1, 2], [2, 1], false], [[''], [], false],
])('%j and %j are the same: %s', (one, other, same) => {
  expect(isSameValue(one, other)).toBe(same)
  expect(isSameValue(other, one)).toBe(same)
})
