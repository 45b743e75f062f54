import type { DateTime, Nothing } from '../envelope'

/** What every way of signing in answers, the refresh too. Only the differences of the times count. */
export interface SignInKeys {
  token: string
  refreshToken: string
  crt: DateTime
  exp: DateTime
  refreshExp: DateTime
}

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

export interface PasswordSignIn {
  loginCode: string
  loginPwd: string
  captchaImgCheck?: CaptchaProof
}

/** `loginStatus` 3 comes without keys: a picture captcha is to be solved first. */
export type PasswordSignInReply =
  | (SignInKeys & { loginStatus: 1 })
  | { loginStatus: 3, captchaImg: CaptchaImage }

export interface SignInServices {
  '/lh-usrctr/pws/usrctr/pwd_loginflow/do_login': { request: PasswordSignIn, reply: PasswordSignInReply }
  '/lh-usrctr/pws/usrctr/user_session/do_refresh_token': {
    request: { accessToken: string, refreshToken: string }
    reply: SignInKeys
  }
  '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_get': { request: { bsiCode: string }, reply: CaptchaImage }
  '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_check': { request: CaptchaProof, reply: Nothing }
}
