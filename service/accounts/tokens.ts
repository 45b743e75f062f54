/*
 * Hands out random keys for a session and later recognises them by their hashes. A sign-in gets an
 * access and a refresh key with the same session id, and refreshing adds another pair to that
 * session. Whether a key still counts is decided at each lookup by its kind and end, so an expired
 * row does no harm until it is cleared away.
 */
import { randomBytes } from 'node:crypto'
import type { SignInKeys } from '@/contract/accounts/sign-in'
import { Code, Refusal } from '../engine/answers'
import type { Stored } from '../engine/database'
import { sha256Of } from '../engine/files/files'
import type { Service } from '../service'
import type { Token, User } from './records'

/** Who asks, as the access token tells. */
export interface Viewer {
  userId: number
  sessionId: number
}

/** New keys for the session; only their hashes are stored. */
export function issueKeys(service: Service, userId: number, sessionId = service.nextId()): SignInKeys {
  const { clock, settings, store } = service
  const now = clock.now()
  // Ended tokens of this user go first, by the same limit that lookups use, so the table doesn't
  // grow with every refresh.
  store.tokens.removeWhere(token => token.userId === userId && token.end <= now)
  return {
    token: issue(service, { userId, sessionId, kind: 'access' }, settings.accessTokenLife),
    refreshToken: issue(service, { userId, sessionId, kind: 'refresh' }, settings.refreshTokenLife),
    crt: clock.text(),
    exp: clock.text(settings.accessTokenLife),
    refreshExp: clock.text(settings.refreshTokenLife),
  }
}

/**
 * The key is 24 random bytes, which make 32 characters. It can't be had again later, as the row
 * holds its hash alone.
 */
function issue({ store, clock }: Service, token: Omit<Token, 'hash' | 'end'>, life: number): string {
  const key = randomBytes(24).toString('base64url')
  store.tokens.put({ ...token, hash: sha256Of(key), end: clock.now() + life })
  return key
}

export function refreshKeys(service: Service, refreshToken: string): SignInKeys {
  const token = alive(service, refreshToken, 'refresh')
  if (!token) throw new Refusal(Code.REFRESH_EXPIRED, '登录过期，请重新登录')
  refuseDisabled(service.store.users.get(token.userId))
  // The earlier end wins, so repeated use never prolongs a token: if the first use leaves it 60
  // seconds, a second use 20 seconds later leaves the remaining 40.
  const end = Math.min(token.end, service.clock.now() + service.settings.usedRefreshTokenLife)
  service.store.tokens.patch(token.hash, { end })
  return issueKeys(service, token.userId, token.sessionId)
}

/** The viewer behind an access token. Where none is needed, an unknown or expired one counts as none. */
export function viewerOf(service: Service, key: string | undefined, needed: boolean): Viewer | undefined {
  const token = key ? alive(service, key, 'access') : undefined
  if (!needed) return token
  if (!key) throw new Refusal(Code.NOT_SIGNED_IN, '请登录')
  if (!token) throw new Refusal(Code.TOKEN_EXPIRED, '登录过期，请重新登录')
  refuseDisabled(service.store.users.get(token.userId))
  return token
}

/** Whether the user is still signed in, in that very session. */
export function isSignedIn({ store, clock }: Service, { userId, sessionId }: Viewer): boolean {
  // Either kind of token will do, so a session outlasts its access token while the refresh token
  // lives.
  return !!store.tokens.find(token => token.userId === userId && token.sessionId === sessionId && token.end > clock.now())
}

export function refuseDisabled(user: Stored<User> | undefined): void {
  if (user?.disabled) throw new Refusal(Code.DISABLED, '账户已禁用')
}

/** Ends every session of the user but the one given. */
export function endSessions({ store }: Service, userId: number, except?: number): void {
  // Without an exception the comparison is with undefined, which no session id equals, so all the
  // user's sessions end.
  store.tokens.removeWhere(token => token.userId === userId && token.sessionId !== except)
}

function alive({ store, clock }: Service, key: string, kind: Token['kind']): Stored<Token> | undefined {
  const token = store.tokens.get(sha256Of(key))
  return token?.kind === kind && token.end > clock.now() ? token : undefined
}
