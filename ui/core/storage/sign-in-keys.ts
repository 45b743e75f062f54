import type { SignInKeys } from '@/contract/accounts/sign-in'
import type { DateTime } from '@/contract/envelope'
import { quietly } from '@/ui/core/host/bridge'
import { setWebToken } from '@/ui/core/host/window'
import { APP_ID } from '../settings'
import { localEntry } from './local'

/** How many milliseconds before its end a token counts as expired. */
const MARGIN = 5 * 60_000

const token = localEntry<string>(`${APP_ID}_token`)
const tokenStart = localEntry<number>(`${APP_ID}_tokenStartTime`)
const tokenEnd = localEntry<number>(`${APP_ID}_tokenExpTime`)
const refreshToken = localEntry<string>(`${APP_ID}_refreshToken`)
const refreshEnd = localEntry<number>(`${APP_ID}_refreshTokenExpTime`)

export const { get: getToken, remove: removeToken } = token
export const { get: getTokenExpTime, set: setTokenExpTime, remove: removeTokenExpTime } = tokenEnd
export const { get: getRefreshToken, set: setRefreshToken, remove: removeRefreshToken } = refreshToken
export const { get: getRefreshTokenExpTime, set: setRefreshTokenExpTime, remove: removeRefreshTokenExpTime } = refreshEnd

/** The host keeps a copy for the requests that the document server's pages send. */
export function setToken(value: string): void {
  token.set(value)
  quietly(setWebToken(value))
}

let signIns = 0

/** How many sign-ins this page has seen. A late answer belongs to the sign-in during which it was asked for. */
export const signInCount = (): number => signIns

export function startSignIn(keys: SignInKeys): void {
  signIns++
  setAuthData(keys)
}

/** Only the differences of the service's times count, so a wrong local clock changes no token's life. */
export function setAuthData({ token, refreshToken, crt, exp, refreshExp }: SignInKeys): void {
  const start = Date.now()
  const end = (time: DateTime | number) => start + instant(time) - instant(crt)
  setToken(token)
  tokenStart.set(start)
  setTokenExpTime(end(exp))
  setRefreshToken(refreshToken)
  // If the refresh token's end can't be read, it counts as valid until the service refuses it.
  setRefreshTokenExpTime(end(refreshExp) || Number.MAX_SAFE_INTEGER)
}

/** A date-time, or seconds or milliseconds since 1970. Without a zone it is read as UTC, whose days all have 24 hours. */
function instant(time: DateTime | number): number {
  const number = Number(time)
  if (number >= 1e9) return number < 1e10 ? number * 1000 : number
  const hasZone = /:.*[a-z+-]/i.test(String(time))
  return Date.parse(hasZone ? String(time) : `${time}Z`)
}

export function removeAuthData(): void {
  removeToken()
  tokenStart.remove()
  removeTokenExpTime()
  removeRefreshToken()
  removeRefreshTokenExpTime()
  quietly(setWebToken(''))
}

/** A token that begins later than now shows that the clock was put back since. Nobody knows then when it ends, so it counts as expired. */
export function isTokenExpired(margin = MARGIN): boolean {
  return Date.now() < (tokenStart.get() ?? 0) || hasEnded(getTokenExpTime(), margin)
}

export const isRefreshTokenExpired = (): boolean => hasEnded(getRefreshTokenExpTime(), MARGIN)

function hasEnded(time: number | undefined, margin: number): boolean {
  return !time || Date.now() >= time - margin
}
