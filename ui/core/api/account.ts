import type { CodeSending, SmsCode } from '@/contract/accounts/codes'
import type { StoredFile } from '@/contract/files'
import type { RequestOf, ServicePath } from '@/contract/services'
import { post, postField } from '../request/post'
import { request } from '../request/request'

/** Signing in, changing a phone number and the like each ask for their codes under a path of their own. */
export type CodePath = Extract<ServicePath, `${string}code_send` | `${string}/send_code`>

export const getSmsCode = (url: CodePath, data: RequestOf<CodePath>) => request<CodeSending>({ url, method: 'post', data })

export const loginByPwd = post('/lh-usrctr/pws/usrctr/pwd_loginflow/do_login')

const smsSignIn = post('/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_login')
export const loginBySms = (form: SmsCode & { mobile: string }) => smsSignIn({ ...form, bsiCode: 'login' })

const register = post('/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_regist')
export const registerBySms = (form: SmsCode & { mobile: string, loginPwd: string }) => register({ ...form, bsiCode: 'regist' })

const forgetPassword = post('/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_resetpwd')
export const resetPasswrod = (form: SmsCode & { mobile: string, newPwd: string, confirmPwd?: string }) =>
  forgetPassword({ ...form, bsiCode: 'pwdforget' })

/** Given up after half a minute, since a lost request may get through at the second try, and a user who starts the client without a network is asked after a minute whether to go on waiting. */
export const refreshToken = post('/lh-usrctr/pws/usrctr/user_session/do_refresh_token', { quiet: true, timeout: 30_000 })
export const getQrcodeByDeviceId = post('/lh-usrctr/pws/usrctr/qr/login/code')
export const checkQrcodeStatus = post('/lh-usrctr/pws/usrctr/qr/login/code/status', { quiet: true })
export const scanWeChatQrCodeToLogIn = post('/lh-usrctr/pws/usrctr/wxapp_loginflow/do_wx_login')
export const bindNewAccount = post('/lh-usrctr/pws/usrctr/wxapp_loginflow/do_wx_phone_login')

/** The client may start before its network is there: without an answer it asks again, and complains of nothing meanwhile. */
const atStart = { patient: true, timeout: 20_000 }

const OWN_PROFILE = '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get'
export const getUserInfo = post(OWN_PROFILE)
export const getUserInfoAtStart = post(OWN_PROFILE, atStart)
export const updateUserInfo = post('/lh-usrctr/uws/usrctr/acc_inf/do_user_inf_mdf')

export function uploadAvatar(picture: Blob, fileName: string) {
  const form = new FormData()
  form.append('file', picture, fileName)
  return request<StoredFile>({ url: '/lh-usrctr/uws/usrctr/acc_inf/head_img_upload', method: 'post', data: form })
}

export const checkCodeStatus = post('/lh-usrctr/uws/usrctr/mobile_changeflow/do_old_sms_code_check')
export const changeMobile = post('/lh-usrctr/uws/usrctr/mobile_changeflow/do_new_mobile_change')
export const checkCodeStatusPwd = post('/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_valid')
export const resetPwd = post('/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_resetpwd')
export const pushSettingEmailVerificationCode = post('/lh-usrctr/uws/usrctr/acc_inf/send_code')
export const emailBinding = post('/lh-usrctr/uws/usrctr/acc_inf/bind_email')
export const bindWeChatImg = post('/lh-usrctr/uws/wx/qr/code')

export const obtainVerificationCode = postField('/lh-usrctr/uws/usrctr/unlock/do_sms_code_send', 'captchaImgCheck')
export const unlockByCode = post('/lh-usrctr/uws/usrctr/unlock/do_sms_code_unlock')
export const passwordUnlocking = post('/lh-usrctr/uws/usrctr/unlock/do_passwd_unlock')

export const switchVersions = postField('/lh-comp/uws/confctr/save/version/type', 'useVersionType')
const OWN_COMPANIES = '/lh-comp/uws/ent_rbac/ent/bind/detail'
export const getEnterpriseListByCurUser = post(OWN_COMPANIES)
export const getEnterpriseListAtStart = post(OWN_COMPANIES, atStart)
/** For asking in the background, where a failure needn't be told. */
export const getEnterpriseListQuietly = post(OWN_COMPANIES, { quiet: true })
export const checkEnterpriseExists = postField('/lh-comp/uws/ent/entau_search/do_query', 'entName')
export const getApplicationEntState = post('/lh-comp/uws/ent_rbac/ent/apply/list')
export const obtainBusinessQrCode = post('/lh-comp/pws/cmsctr/search/ent_vip_customer/service')
