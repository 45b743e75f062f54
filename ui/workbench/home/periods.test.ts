/*
 * Checks the names of all three periods under a faked clock; May shows that a quarter is named
 * whole, from April to June.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { getStartDateEndDate } from './periods'

afterEach(() => { vi.useRealTimers() })

it.each([
  ['2026-05-31', ['2026年5月', '2026年4~6月', '2026年1~12月']],
  ['2026-12-01', ['2026年12月', '2026年10~12月', '2026年1~12月']],
])('names the month, the quarter and the year of %s', (day, names) => {
  vi.useFakeTimers({ now: new Date(`${day}T12:00:00`) })
  expect([1, 2, 3].map(getStartDateEndDate)).toEqual(names)
})
