import { randomBytes, randomInt } from 'node:crypto'
import type { CodeTicket } from '@/contract/accounts/codes'
import { Answer, Code, refuse } from '../../engine/answers'
import { formatTime } from '../../engine/clock'
import type { Stored } from '../../engine/database'
import type { SignedIn } from '../../engine/gateway'
import { required, text } from '../../engine/read'
import type { Service } from '../../service'
import type { CodeFlow, CodeRecord } from '../records'
import { self } from '../users'
import { newCaptcha, passesCaptcha } from './captchas'

const KEPT = 24 * 60 * 60_000

export interface CodeOrder {
  flow: CodeFlow
  /** A phone number or a mail address. */
  target: string
  userId?: number
  /** The solved captcha, `captchaImgCheck` in requests. */
  proof: unknown
}

/** Sends a code, or asks for a captcha first when the target has got several of late. */
export function sendCode(service: Service, { flow, target, userId, proof }: CodeOrder): CodeTicket | Answer {
  const { store, clock, settings } = service
  const now = clock.now()
  store.codes.removeWhere(sent => sent.sentAt < now - KEPT)
  const sentOfLate = store.codes.filter(sent => sent.target === target && sent.sentAt > now - settings.captchaWindow).length
  if (sentOfLate >= settings.codesBeforeCaptcha && !passesCaptcha(service, proof))
    return new Answer(Code.CAPTCHA, '', { sendStatus: 3, captchaImg: newCaptcha(service, flow) })

  const { sign, end } = store.codes.put({
    sign: newSign(), flow, target, userId,
    code: settings.nextCodes.shift() ?? String(randomInt(100_000, 1_000_000)),
    sentAt: now, end: now + settings.codeLife, wrongTries: 0, used: false,
  })
  return { sendStatus: 1, expiredTime: formatTime(end), sign }
}

export function newSign(): string {
  return randomBytes(18).toString('base64url')
}

export interface TypedCode {
  flow: CodeFlow
  target: string
  userId?: number
  code: unknown
  sign: unknown
}

/**
 * The sent code, if the typed one is right. A refusal is returned as an answer, not thrown, so that the
 * wrong try stays counted.
 */
export function checkCode({ store, clock, settings }: Service, typed: TypedCode): Stored<CodeRecord> | Answer {
  const sign = text(typed.sign) || refuse('请先获取验证码')
  const sent = store.codes.get(sign)
  if (!sent || sent.flow !== typed.flow || sent.target !== typed.target || sent.userId !== typed.userId) return refuse('验证码错误')
  if (sent.used || sent.end <= clock.now() || sent.wrongTries >= settings.codeTries) return refuse('验证码已过期，请重新获取')
  if (text(typed.code).trim() === sent.code) return sent
  store.codes.patch(sign, { wrongTries: sent.wrongTries + 1 })
  return new Answer(Code.REFUSED, '验证码错误')
}

/** Checks a code, which counts no more afterwards: it is good for one use. */
export function spendCode(service: Service, typed: TypedCode): Stored<CodeRecord> | Answer {
  const sent = checkCode(service, typed)
  return sent instanceof Answer ? sent : service.store.codes.patch(sent.sign, { used: true })
}

/** Sends a code to the caller's own number, whatever the request says. */
export function sendToSelf(call: SignedIn & { request: { captchaImgCheck?: unknown } }, flow: CodeFlow) {
  const { userId, bindPhone } = self(call)
  return sendCode(call, { flow, target: bindPhone, userId, proof: call.request.captchaImgCheck })
}

export function typedBySelf(call: SignedIn & { request: { smsCode?: unknown, smsCodeSign?: unknown } }, flow: CodeFlow): TypedCode {
  const { userId, bindPhone } = self(call)
  return { flow, target: bindPhone, userId, code: call.request.smsCode, sign: call.request.smsCodeSign }
}

export function mobileNumber(value: unknown): string {
  const mobile = required(value, '手机号')
  return /^1[3-9]\d{9}$/.test(mobile) ? mobile : refuse('手机号格式有误')
}
