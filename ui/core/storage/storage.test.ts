// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { getProtocolStatus, setProtocolStatus } from './disclaimer'
import { readLocal, writeLocal } from './local'
import { eliminateSearchHistory, getSearchHistory, storedHistory } from './search-history'
import { getRefreshTokenExpTime, getTokenExpTime, isRefreshTokenExpired, isTokenExpired, removeAuthData, setAuthData } from './sign-in-keys'

const invoke = vi.fn(async () => undefined)

beforeEach(() => {
  localStorage.clear()
  invoke.mockClear()
  // Storing or removing a token also tells the host, so each test needs one to call.
  vi.stubGlobal('host', { invoke })
})
afterEach(() => vi.unstubAllGlobals())

it('counts a token\'s life from its receipt, whatever the local clock says', () => {
  vi.useFakeTimers({ now: new Date('2026-03-01 15:30:00') })
  // Nothing is stored yet, and a missing end counts as expired.
  expect([isTokenExpired(), isRefreshTokenExpired()]).toEqual([true, true])
  setAuthData({ token: 'a', refreshToken: 'b', crt: '2025-06-18 10:00:00', exp: '2025-06-18 12:00:00', refreshExp: '2025-06-19 10:00:00' })
  // Two hours from `crt` to `exp`, added to the receipt at 15:30.
  expect(getTokenExpTime()).toBe(+new Date('2026-03-01 17:30:00'))

  vi.setSystemTime('2026-03-01 17:24:59')
  expect(isTokenExpired()).toBe(false)
  // Five minutes before the end, to the second: the margin's limit itself already counts as
  // expired.
  vi.setSystemTime('2026-03-01 17:25:00')
  expect([isTokenExpired(), isRefreshTokenExpired()]).toEqual([true, false])

  // A clock that was put back after signing in no longer tells when the token ends.
  vi.setSystemTime('2026-03-01 07:31:00')
  // 07:31 lies before the stored start of 15:30, which expires the token. The refresh token is
  // compared with its end alone and stays valid.
  expect([isTokenExpired(), isRefreshTokenExpired()]).toEqual([true, false])
  vi.useRealTimers()
})

// Each row spans 2 and 24 hours. In the first, 10:00+08:00 is 02:00Z, two hours before 04:00Z; in
// the second, 1750219200 - 1750212000 is 7200 seconds.
it.each([
  ['a zone', '2025-06-18T10:00:00+08:00', '2025-06-18T04:00:00Z', '2025-06-19T10:00:00.000+0800'],
  ['seconds', 1750212000, 1750219200, 1750298400],
  ['milliseconds', 1750212000000, '1750219200000', 1750298400000],
])('reads the times of a token with %s as well', (_, crt, exp, refreshExp) => {
  // Stops the clock, so that the hours below come out exact.
  vi.useFakeTimers()
  setAuthData({ token: 'a', refreshToken: 'b', crt, exp, refreshExp })
  const hours = [getTokenExpTime(), getRefreshTokenExpTime()].map(end => (end! - Date.now()) / 3_600_000)
  expect(hours).toEqual([2, 24])
  vi.useRealTimers()
})

it('has a token whose end is unreadable renewed, and ends no sign-in for it', () => {
  // `soon` parses to NaN, which JSON stores as null, and an end of null counts as expired. That
  // asks for a renewal only, as the refresh token still holds.
  setAuthData({ token: 'a', refreshToken: 'b', crt: '2025-06-18 10:00:00', exp: 'soon', refreshExp: '' })
  expect([isTokenExpired(), isRefreshTokenExpired()]).toEqual([true, false])
})

it('gives the host its copy of the token, and takes it back', () => {
  setAuthData({ token: 'a', refreshToken: 'b', crt: '', exp: '', refreshExp: '' })
  removeAuthData()
  // All five entries that `setAuthData` writes have to be gone, the start time included.
  expect(localStorage.length).toBe(0)
  expect(invoke.mock.calls).toEqual(['a', ''].map(value => ['controller.os.setJsonOsData', { key: 'webToken', value }]))
})

it('reads what was written, and text that is no JSON as it stands', () => {
  writeLocal('a', { b: 1 })
  // JSON leaves out an undefined `data`, so the key exists but reads as absent.
  writeLocal('nothing', undefined)
  localStorage.setItem('plain', 'text')
  expect(['a', 'nothing', 'plain', 'absent'].map(readLocal)).toEqual([{ b: 1 }, undefined, 'text', undefined])
  expect(getProtocolStatus()).toBe(false)
  setProtocolStatus(true)
  expect(getProtocolStatus()).toBe(true)
})

it('lists searches newest first and forgets one at a time', () => {
  // An absent list reads as empty, and is stored as such on the way.
  expect(getSearchHistory('resource')).toEqual([])
  storedHistory('resource').set(['a', { word: 'b' }, 'c'])
  expect(getSearchHistory('resource')).toEqual(['c', { word: 'b' }, 'a'])
  // The record is a new object and is found by its JSON text. What is returned is in stored order,
  // oldest first, unlike the list above.
  expect(eliminateSearchHistory('resource', { word: 'b' })).toEqual(['a', 'c'])
  // For an unknown item `findIndex` gives -1, which no index equals, so everything stays.
  expect(eliminateSearchHistory('resource', 'z')).toEqual(['a', 'c'])
})
