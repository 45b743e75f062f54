import type { DateTime, Nothing } from '../envelope'
import type { HeadImage, StoredFile, Upload } from '../files'
import type { CaptchaImage, CaptchaProof, CodeSending, SmsCode } from './codes'

export interface ProfileChange {
  nickName?: string
  bindWechat?: string
  belonRegionCode?: string
  headImg?: HeadImage
}

/** `unlockStatus` 3: a picture captcha is to be solved first. */
export type UnlockReply = { unlockStatus: 1 } | { unlockStatus: 3, captchaImg?: CaptchaImage }

export interface OwnAccountServices {
  '/lh-usrctr/uws/usrctr/acc_inf/do_user_inf_mdf': { request: ProfileChange, reply: Nothing }
  '/lh-usrctr/uws/usrctr/acc_inf/head_img_upload': { request: Upload, reply: StoredFile }
  '/lh-usrctr/uws/usrctr/acc_inf/send_code': {
    request: { bsiCode: string, email: string, captchaImgCheck?: CaptchaProof }
    reply: CodeSending
  }
  /** `flag` true takes the address off the account. */
  '/lh-usrctr/uws/usrctr/acc_inf/bind_email': {
    request: { email: string, emailCode: string, emailCodeSign: string, emailCodeExpiredTime: DateTime, flag: boolean }
    reply: Nothing
  }
  '/lh-usrctr/uws/usrctr/unlock/do_sms_code_send': { request: { captchaImgCheck?: CaptchaProof }, reply: CodeSending }
  '/lh-usrctr/uws/usrctr/unlock/do_sms_code_unlock': {
    request: SmsCode & { captchaImgCheck?: Partial<CaptchaProof> }
    reply: UnlockReply
  }
  '/lh-usrctr/uws/usrctr/unlock/do_passwd_unlock': {
    request: { loginPwd: string, captchaImgCheck?: CaptchaProof }
    reply: UnlockReply
  }
  '/lh-usrctr/uws/wx/qr/code': { request: Nothing, reply: { qrCodeUrl: string } }
}

/** Changing the mobile number and the password, step by step. The first codes go to the account's own number, whatever `mobile` says. */
export interface CredentialServices {
  '/lh-usrctr/uws/usrctr/mobile_changeflow/do_old_sms_code_send': {
    request: { mobile?: string, bsiCode?: string, captchaImgCheck?: CaptchaProof }
    reply: CodeSending
  }
  /** With `smsCodeSign` the next step knows that the user still has the old number. */
  '/lh-usrctr/uws/usrctr/mobile_changeflow/do_old_sms_code_check': { request: SmsCode, reply: { smsCodeSign: string } }
  '/lh-usrctr/uws/usrctr/mobile_changeflow/do_new_sms_code_send': {
    request: { mobile: string, bsiCode?: string, oldSmsCodeSign: string, captchaImgCheck?: CaptchaProof }
    reply: CodeSending
  }
  '/lh-usrctr/uws/usrctr/mobile_changeflow/do_new_mobile_change': { request: SmsCode & { mobile: string }, reply: Nothing }
  '/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_send': {
    request: { mobile?: string, bsiCode: string, captchaImgCheck?: CaptchaProof }
    reply: CodeSending
  }
  '/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_valid': { request: SmsCode, reply: Nothing }
  '/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_resetpwd': { request: SmsCode & { newPwd: string }, reply: Nothing }
}
