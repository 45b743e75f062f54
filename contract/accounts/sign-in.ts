import type { DateTime, Nothing } from '../envelope'
import type { CaptchaImage, CaptchaProof, CodeRequest, CodeSending, SmsCode } from './codes'

/**
 * What every way of signing in answers, and each renewal of the token. The times may come with a zone, or as seconds or
 * milliseconds since 1970: only the differences between them count.
 */
export interface SignInKeys {
  token: string
  refreshToken: string
  crt: DateTime | number
  exp: DateTime | number
  refreshExp: DateTime | number
}

export interface PasswordSignIn {
  loginCode: string
  loginPwd: string
  captchaImgCheck?: CaptchaProof
}

/** `loginStatus` 3 comes without a token: a picture captcha is to be solved first. */
export type PasswordSignInReply =
  | (SignInKeys & { loginStatus: 1 })
  | { loginStatus: 3, captchaImg?: CaptchaImage }

/** 0 expired, 1 waiting, 2 scanned, 3 confirmed. A confirmed code gives its token only once. */
export type AppQrState =
  | { qrStatus: 0 | 1 | 2 }
  | { qrStatus: 3, loginData: SignInKeys }

/** `status` 3: no account has this WeChat identity yet. */
export type WechatSignInReply =
  | (SignInKeys & { status: 1, openId: string })
  | { status: 3, openId: string }

export interface SignInServices {
  '/lh-usrctr/pws/usrctr/pwd_loginflow/do_login': { request: PasswordSignIn, reply: PasswordSignInReply }
  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_send': { request: CodeRequest, reply: CodeSending }
  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_login': {
    request: SmsCode & { mobile: string, bsiCode: string }
    reply: SignInKeys
  }
  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_regist': {
    request: SmsCode & { mobile: string, bsiCode: string, loginPwd: string }
    reply: SignInKeys
  }
  '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_send': { request: CodeRequest, reply: CodeSending }
  '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_resetpwd': {
    request: SmsCode & { mobile: string, bsiCode: string, newPwd: string, confirmPwd?: string }
    reply: Nothing
  }
  '/lh-usrctr/pws/usrctr/user_session/do_refresh_token': {
    request: { accessToken: string, refreshToken: string }
    reply: SignInKeys
  }
}

/** Signing in by a code that the mobile app scans. */
export interface AppQrServices {
  '/lh-usrctr/pws/usrctr/qr/login/code': { request: { deviceId: string }, reply: { qrToken: string } }
  '/lh-usrctr/pws/usrctr/qr/login/code/status': { request: { deviceId: string, qrToken: string }, reply: AppQrState }
}

export interface WechatServices {
  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_wx_login': {
    request: { ifcBindAppId: string, code: string }
    reply: WechatSignInReply
  }
  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_sms_code_send': {
    request: CodeRequest & { ifcBindAppId?: string, userOpenid?: string }
    reply: CodeSending
  }
  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_wx_phone_login': {
    request: SmsCode & { mobile: string, userOpenid: string, ifcBindAppId: string }
    reply: SignInKeys
  }
}
