import axios, { isAxiosError } from 'axios'
import type { ResponseEnvelope } from '@/contract/envelope'
import { APP_ID, baseURL, TERM_TYPE, VERSION } from '../settings'
import { getToken, signInCount } from '../storage/sign-in-keys'
import { accessTokenFor, refreshTokenUrl, tokenAfter } from './access-token'
import { bodyFor } from './envelope'
import { isUnanswered, RequestError, requestErrorHandler, tellUnreachable } from './errors'
import { answeredAt } from './last-answer'
import { withdrawRunOut } from './run-out'
import { showMessage } from './toasts'

export interface RequestConfig {
  /** A service path, possibly with a query. */
  url: string
  method: 'post'
  data?: object
  /** The client asks by itself: its user isn't told of a failure. */
  quiet?: boolean
  /** The caller waits for the network, and tells the user so itself. */
  patient?: boolean
  /** How many milliseconds to wait for the answer, where the service needs more time than usual. */
  timeout?: number
}

const UNAUTHORIZED = 401

/** 0 is success; the others are refusals and questions that callers answer themselves. */
const whitelistErrorCode = [0, 12301, 22301, 2001, 2002, 20000]
const whiteNeedMsg = [12301, 22301, 2001, 2002]
/** Codes by which the service refuses the token, whatever was asked for. */
const tokenErrCode = [UNAUTHORIZED, 23001, 23006]

const client = axios.create({
  baseURL,
  timeout: 120_000,
  headers: { 'applicationId': APP_ID, 'usr-client-type': TERM_TYPE, 'usr-client-version': VERSION },
})

const showWarning = showMessage('warning')

/**
 * Resolves with the whole answer when its code is an accepted one; otherwise the user has been told why not. An
 * answer that comes after its user has signed out is rejected without a message: it doesn't concern who is there now.
 */
export async function request<Data = unknown>({ url, method, data, quiet, patient, timeout }: RequestConfig): Promise<ResponseEnvelope<Data>> {
  const path = url.split('?')[0]
  const body = bodyFor(path, data)
  const signIn = signInCount()
  const wasSignedIn = getToken() !== undefined
  const isLate = () => signInCount() !== signIn || wasSignedIn && getToken() === undefined

  function send(token: string | undefined): Promise<ResponseEnvelope<Data> | null> {
    const headers = token ? { 'Access-Token': token } : {}
    return client.request({ url, method, data: body, headers, timeout }).then(({ data }) => data, refusalIn)
  }

  let reply: ResponseEnvelope<Data> | null
  try {
    const found = accessTokenFor(path, quiet)
    const token = found instanceof Promise ? await found : found
    reply = await send(token)
    // The token may have ended while the request was on its way. The service has done nothing yet, so it can be sent once more.
    if (token && reply && tokenErrCode.includes(reply.code) && !isLate()) {
      const next = await tokenAfter(token, path, quiet)
      if (next !== token && !isLate()) reply = await send(next)
    }
  } catch (failure) {
    if (isAxiosError(failure)) console.warn('[request error]:', path, failure)
    if (!quiet && !(patient && isUnanswered(failure)) && !isLate()) tellUnreachable(failure)
    throw failure
  }

  const accepted = reply && whitelistErrorCode.includes(reply.code)
  if (isLate() && (wasSignedIn || !accepted)) throw new RequestError('The sign-in that asked for this has ended', NaN)
  if (!reply || !accepted) {
    const error = new RequestError(reply?.message ?? '', reply?.code ?? NaN, path)
    requestErrorHandler(error, quiet)
    throw error
  }
  // Renewing the sign-in doesn't count: that happens on the lock screen, too, where nothing is to load for a new day.
  if (path !== refreshTokenUrl) answeredAt.value = Date.now()
  if (quiet) withdrawRunOut()
  if (whiteNeedMsg.includes(reply.code) && reply.message) showWarning(reply.message)
  return reply
}

/** A gateway in front of the service may refuse a token by the HTTP status alone. */
function refusalIn(failure: unknown): ResponseEnvelope<never> {
  const response = isAxiosError(failure) ? failure.response : undefined
  if (response?.status !== UNAUTHORIZED || response.data?.detail === 'Bad credentials') throw failure
  return { code: UNAUTHORIZED, message: '' } as ResponseEnvelope<never>
}

/** Only code 0 is success: the other accepted codes are refusals or questions. */
export function succeeded(reply: ResponseEnvelope): boolean {
  return reply.code === 0
}

/** The data of a successful answer. Throws after a refusal, which stores and loaders must not keep in place of data. */
export function dataOf<Data>(reply: ResponseEnvelope<Data>): Data {
  if (!succeeded(reply)) throw new RequestError(reply.message, reply.code)
  return reply.data
}
