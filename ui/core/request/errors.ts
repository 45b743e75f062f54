import { isAxiosError } from 'axios'
import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { above } from '../above'
import { SERVICE_PHONE } from '../settings'
import { isEditMap } from '../stores/edit-marks'
import { uploadFileFull } from '../utils/prompts'
import { askToCopy } from './run-out'
import { showMessage } from './toasts'

export class RequestError extends Error {
  override readonly name = 'RequestError'

  constructor(message: string, readonly code: number, path = '') {
    super(message)
    console.warn('[request error]:', path, code, message)
  }
}

const FORBIDDEN = 403
export const NO_RIGHTS = '权限不足，请联系企业管理员操作'

/** Whether the user lacks the right to what was asked for: trying again would change nothing. */
export const isForbidden = (failure: unknown): boolean => failure instanceof RequestError && failure.code === FORBIDDEN

/** Nothing was sent, since the sign-in can't be renewed any more. */
export const SIGN_IN_ENDED = 100001
const NO_MEMBER = 22000
const STORAGE_FULL = 22002

const accountErrCode = [401, 23006, 23001, 23007, 28002, 1201, 1203, 1205, SIGN_IN_ENDED]
const banCode = [28002, 1205]
const defaultMsg = '网络开小差了~'

const showError = showMessage('error')

/** With `quiet`, the user has asked for nothing, and is told of a refusal only where it has consequences. */
export function requestErrorHandler(error: RequestError, quiet = false): void {
  const { code } = error
  const endsSignIn = accountErrCode.includes(code)
  // What the client asks for by itself never takes users away from unsaved work: they are told to copy it first.
  if (quiet && isEditMap.size) return endsSignIn ? askToCopy() : undefined
  if (code === NO_MEMBER) return leaveCompany()
  if (code === STORAGE_FULL) return uploadFileFull()
  if (!quiet || endsSignIn) showError(textOf(error))
  if (banCode.includes(code)) ElMessage.warning(`账号已封禁，请联系客服${SERVICE_PHONE}`)
  if (endsSignIn) void above().user().logout()
}

let leaving: Promise<unknown> | undefined

/** A request that is sent while the user leaves the company may be refused as well, which must not start the leaving again. */
function leaveCompany(): void {
  leaving ??= above().leaveCompany().finally(() => { leaving = undefined })
}

/** Whether the service itself has said nothing: there is no network, or a gateway that doesn't reach it. */
export function isUnanswered(failure: unknown): boolean {
  return isAxiosError(failure) && [undefined, 502, 503, 504].includes(failure.response?.status)
}

/** Tells the user that no answer has come, or only one from a gateway. */
export function tellUnreachable(failure: unknown): void {
  if (isAxiosError(failure)) showError(failure.response?.status === 401 ? '认证失败' : defaultMsg)
}

function textOf({ code, message }: RequestError): string {
  switch (code) {
    case 1001: return message || defaultMsg
    case 401: return message || '请登录'
    case FORBIDDEN: return NO_RIGHTS
    case 801: return '服务不可用，请稍后重试'
    case 26000: return '服务不能访问，请稍后重试'
    case 1205: return message || '账户已禁用'
    case 23001:
    case 23006: return '登录过期，请重新登录'
    case 23007: return '请登录'
    case SIGN_IN_ENDED:
    case 901: return message
    default: return defaultMsg
  }
}
