/*
 * Issues captchas and judges what was typed for them. The solution is stored under a random token,
 * and the client receives the token and a picture. It returns token and text in one of two ways:
 * to a check path, which leaves the captcha usable, or along with a later call, where
 * `passesCaptcha` spends it. Forms can thus check first and send the same proof afterwards.
 */
import { randomBytes } from 'node:crypto'
import type { CaptchaImage, CaptchaServices } from '@/contract/accounts/codes'
import { Answer, Code, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Call, Handlers } from '../../engine/gateway'
import { record, text } from '../../engine/read'
import type { Service } from '../../service'
import type { Captcha } from '../records'
import { drawText, randomText } from './picture'

export function newCaptcha({ store, clock, settings }: Service, bsiCode: string): CaptchaImage {
  const now = clock.now()
  // Captchas that have ended are cleared whenever a new one is made, so no timer is needed for it.
  store.captchas.removeWhere(captcha => captcha.end <= now)
  const { captchaToken, text } = store.captchas.put({
    captchaToken: randomBytes(18).toString('base64url'),
    bsiCode,
    text: randomText(),
    end: now + settings.captchaLife,
    used: false,
  })
  return { bsiCode, captchaToken, captchaImgB64: drawText(text).toString('base64') }
}

/**
 * Uses a solved captcha up. Forms send it again with later calls, so a captcha that no longer
 * counts leads to a new one, never to a refusal.
 */
export function passesCaptcha(service: Service, proof: unknown): boolean {
  const { captchaToken, captcha } = record(proof)
  const asked = alive(service, captchaToken)
  // An unknown, ended, used or wrongly solved captcha gives the same result, and the caller
  // decides what follows; `sendCode` answers with a new one.
  if (!asked || asked.used || !matches(asked, captcha)) return false
  service.store.captchas.patch(asked.captchaToken, { used: true })
  return true
}

function alive({ store, clock }: Service, captchaToken: unknown): Stored<Captcha> | undefined {
  const captcha = store.captchas.get(text(captchaToken))
  // The end itself is already too late, in agreement with the clearing in `newCaptcha`, which
  // removes a captcha from that moment on.
  return captcha && captcha.end > clock.now() ? captcha : undefined
}

function matches(captcha: Stored<Captcha>, typed: unknown): boolean {
  // Only the typed text is trimmed and put in capitals: " ab3k " matches AB3K. The stored text
  // must therefore consist of capitals and digits, or nobody could solve it.
  return text(typed).trim().toUpperCase() === captcha.text
}

const image = ({ request, ...service }: Call<'/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_get'>) =>
  newCaptcha(service, text(request.bsiCode, 40))

/**
 * Doesn't mark the captcha as used, since the form sends it again with the call that it protects.
 * An ended one is refused, a wrong text asks for another try, and a right one returns nothing.
 */
const check = ({ request, ...service }: Call<'/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_check'>) => {
  const captcha = alive(service, request.captchaToken) ?? refuse('图形验证码已过期')
  if (!matches(captcha, request.captcha)) return new Answer(Code.CAPTCHA, '输入有误')
}

/**
 * Each form has paths of its own, but the same two functions answer them, so a change to either
 * reaches all forms.
 */
export const captchas: Handlers<keyof CaptchaServices> = {
  '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_get': image,
  '/lh-usrctr/pws/usrctr/pwd_loginflow/do_captcha_img_get': image,
  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_captcha_img_get': image,
  '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_captcha_img_get': image,
  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_sms_code_captcha_img_get': image,
  '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_check': check,
  '/lh-usrctr/pws/usrctr/pwd_loginflow/do_captcha_img_check': check,
  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_captcha_img_check': check,
  '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_captcha_img_check': check,
  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_captcha_img_check': check,
}
