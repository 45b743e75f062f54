import { isAxiosError } from 'axios'
import { above } from '../above'
import { getRefreshToken, getToken, isRefreshTokenExpired, isTokenExpired, removeTokenExpTime } from '../storage/sign-in-keys'
import { RequestError, requestErrorHandler, SIGN_IN_ENDED } from './errors'

export const refreshTokenUrl = '/lh-usrctr/pws/usrctr/user_session/do_refresh_token'

/** The refresh that is under way. Requests that wait for it go on in the order in which they were made. */
let renewal: Promise<string> | undefined

/** A promise only where the token must be renewed: even a fulfilled one would hold the request back until the page has been drawn. */
type Token = string | undefined | Promise<string | undefined>

/** What a request to this path carries as `Access-Token`; nothing while signed out. */
export function accessTokenFor(path: string, quiet?: boolean): Token {
  const token = getToken()
  if (!token) return undefined
  if (isRefreshTokenExpired()) {
    const error = new RequestError('请重新登录', SIGN_IN_ENDED)
    requestErrorHandler(error, quiet)
    throw error
  }
  // A promise delays the refresh until all requests made in the same call wait for its token.
  return path === refreshTokenUrl ? Promise.resolve(getRefreshToken()) : liveToken()
}

/** The token for what is sent without the request layer: a renewed one if it has expired, or the expired one if that can't be renewed any more. */
export function liveToken(): Token {
  const token = getToken()
  if (!token || !isTokenExpired() || isRefreshTokenExpired()) return token
  renewal ??= renew(token).finally(() => { renewal = undefined })
  return renewal
}

/** What takes the place of a token that the service has refused; the same where it can't be renewed. */
export async function tokenAfter(refused: string, path: string, quiet?: boolean): Promise<string | undefined> {
  if (path === refreshTokenUrl) return refused
  if (getToken() === refused) removeTokenExpTime()
  return accessTokenFor(path, quiet)
}

/**
 * A refresh that fails leaves the old token to try with, unless the sign-in that it belonged to has ended
 * meanwhile: then nobody may go on in its name. Without an answer a token whose time is over isn't sent either:
 * it would end a sign-in that can still be renewed.
 */
async function renew(accessToken: string): Promise<string> {
  const refreshToken = getRefreshToken() ?? ''
  try {
    return (await above().user().updateTokenInfo({ accessToken, refreshToken })).token
  } catch (error) {
    const worthless = isAxiosError(error) && isTokenExpired(0)
    if (getRefreshToken() !== refreshToken || worthless) throw error
    return accessToken
  }
}
