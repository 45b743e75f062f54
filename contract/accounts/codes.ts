import type { DateTime, Nothing } from '../envelope'

export interface CaptchaImage {
  bsiCode: string
  /** PNG, Base64, without a data prefix. */
  captchaImgB64: string
  captchaToken: string
}

/** A solved picture captcha, sent again with the call that asked for it. */
export interface CaptchaProof {
  bsiCode?: string
  captcha: string
  captchaToken: string
}

/** What sending a code answers; the check of the code wants `sign` and `expiredTime` back. */
export interface CodeTicket {
  sendStatus: 1
  expiredTime: DateTime
  sign: string
}

/** `sendStatus` 3, in an answer with the code 20000: a picture captcha is to be solved first. Where `captchaImg` is missing, the client asks for one. */
export type CodeSending = CodeTicket | { sendStatus: 3, captchaImg?: CaptchaImage }

/** A typed code with its ticket, which is absent while none has been sent. */
export interface SmsCode {
  smsCode: string
  smsCodeSign?: string
  smsCodeExpiredTime?: DateTime
}

export interface CodeRequest {
  mobile: string
  bsiCode: string
  captchaImgCheck?: CaptchaProof
}

interface CaptchaPicture { request: { bsiCode: string }, reply: CaptchaImage }
interface CaptchaCheck { request: CaptchaProof, reply: Nothing }

/** Each flow, such as registering, has paths of its own to get and check a captcha, but all do the same. */
export interface CaptchaServices {
  '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_get': CaptchaPicture
  '/lh-usrctr/pws/usrctr/pwd_loginflow/do_captcha_img_get': CaptchaPicture
  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_captcha_img_get': CaptchaPicture
  '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_captcha_img_get': CaptchaPicture
  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_sms_code_captcha_img_get': CaptchaPicture
  '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_check': CaptchaCheck
  '/lh-usrctr/pws/usrctr/pwd_loginflow/do_captcha_img_check': CaptchaCheck
  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_captcha_img_check': CaptchaCheck
  '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_captcha_img_check': CaptchaCheck
  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_captcha_img_check': CaptchaCheck
}
