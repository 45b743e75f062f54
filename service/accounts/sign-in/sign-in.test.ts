/*
 * Exercises the ways of signing in over HTTP against one running service: password, SMS code,
 * registration, forgotten password, app QR code and WeChat. The service and its records are shared
 * by the tests, so accounts and bindings made in one remain for the next, and tests that need a
 * fresh phone number use their own. Clock and code limit are put back before each test. Where the
 * code or captcha is needed, it is taken from the service itself instead of from a message or
 * picture.
 */
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest'
import { sampleAccounts } from '../../samples/people'
import { startTestService, type TestService } from '../../testing'

const byPassword = '/lh-usrctr/pws/usrctr/pwd_loginflow/do_login'
const sendCode = '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_send'
const byCode = '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_login'
const register = '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_regist'
const forgot = '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_send'
const resetPassword = '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_resetpwd'
const qrState = '/lh-usrctr/pws/usrctr/qr/login/code/status'
const byWechat = '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_wx_login'
const wechatCode = '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_sms_code_send'
const bindWechat = '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_wx_phone_login'
const profile = '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get'

const { alone, disabled, wechat, withoutPassword, specialist } = sampleAccounts

let service: TestService
let loginPwd: string
beforeAll(async () => {
  service = await startTestService()
  loginPwd = service.service.settings.samplePassword
})
afterAll(() => service.stop())
// Undoes what a test did to the clock or the limit. The high limit keeps captchas away from tests
// that request many codes for one number.
beforeEach(() => {
  service.service.clock.set(undefined)
  Object.assign(service.service.settings, { codesBeforeCaptcha: 100 })
})

/**
 * Plays the part of the mobile app or of WeChat, which act outside the client's own calls. The
 * HTTP status is returned beside the body, because refusals here are told by status 400.
 */
async function hand(path: string, body: object) {
  const response = await fetch(`${service.address}/stand-in${path}`, {
    method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(body),
  })
  return { status: response.status, ...await response.json() as { code?: string } }
}

/**
 * Requests a code and returns the fields a user would send back, ready to be spread into the next
 * request.
 */
async function codeFor(mobile: string, bsiCode = 'login') {
  return service.typed((await service.call(sendCode, { mobile, bsiCode })).data)
}

/**
 * Moves on from the service's present time, so repeated calls add up.
 */
const later = (minutes: number) => service.service.clock.set(service.service.clock.now() + minutes * 60_000)

it.each([
  ['a wrong password', alone.mobile, 'wrong1', 1001, '手机号或密码错误'],
  ['an unknown phone number', '13999999999', 'wrong1', 1001, '手机号或密码错误'],
  ['an account without a password', withoutPassword.mobile, '', 1001, '手机号或密码错误'],
  ['a disabled account', disabled.mobile, undefined, 1205, '账户已禁用'],
])('refuses %s', async (_name, loginCode, password, code, message) => {
  // The table above is built before beforeAll has run, when loginPwd is still unset; undefined
  // therefore stands for the right password and is filled in here. The disabled account needs it,
  // since the password is compared before the account's state.
  expect(await service.call(byPassword, { loginCode, loginPwd: password ?? loginPwd })).toMatchObject({ code, message })
})

it('asks for a captcha after three wrong passwords, and takes each solved captcha once', async () => {
  const { mobile } = specialist
  for (let time = 0; time < 3; time++) await service.call(byPassword, { loginCode: mobile, loginPwd: 'wrong1' })
  // The password is right this time, yet three recent failures are enough to stop the call before
  // it is compared.
  const asked = await service.call(byPassword, { loginCode: mobile, loginPwd })
  expect(asked).toMatchObject({ code: 20000, data: { loginStatus: 3 } })
  if (asked.data.loginStatus !== 3 || !asked.data.captchaImg) throw new Error('No captcha')
  const { captchaToken, captchaImgB64 } = asked.data.captchaImg
  // Bytes 1 to 3 of a PNG file spell its name, after a first byte that is not text.
  expect(Buffer.from(captchaImgB64, 'base64').subarray(1, 4).toString()).toBe('PNG')

  const check = '/lh-usrctr/pws/usrctr/pwd_loginflow/do_captcha_img_check'
  // Lower case on purpose: the answer must count whatever its case.
  const captcha = service.service.store.captchas.get(captchaToken)!.text.toLowerCase()
  // The picture alphabet has no 0, so this answer cannot be right by chance. The next call shows
  // that a wrong answer leaves the captcha usable.
  expect(await service.call(check, { captcha: '0000', captchaToken })).toMatchObject({ code: 20000 })
  expect(await service.call(check, { captcha, captchaToken })).toMatchObject({ code: 0 })

  const captchaImgCheck = { captcha, captchaToken }
  // Code 1001 instead of 20000 means that the captcha let the try through and only the password
  // failed. It also shows that the check above did not use the captcha up.
  expect(await service.call(byPassword, { loginCode: mobile, loginPwd: 'wrong1', captchaImgCheck })).toMatchObject({ code: 1001 })
  // Even the right password is stopped, as the captcha was spent on the try before.
  expect(await service.call(byPassword, { loginCode: mobile, loginPwd, captchaImgCheck }), 'used proof').toMatchObject({ code: 20000 })
  // Eleven minutes put the failures outside the captcha window, so no captcha is asked for.
  later(11)
  expect(await service.call(byPassword, { loginCode: mobile, loginPwd })).toMatchObject({ code: 0, data: { loginStatus: 1 } })
})

it('asks for a captcha when a phone number gets many codes', async () => {
  Object.assign(service.service.settings, { codesBeforeCaptcha: 2 })
  const ask = () => service.call(sendCode, { mobile: '13911110000', bsiCode: 'login' })
  // The calls run one after another, and with a limit of 2 the third is the first to be refused.
  expect([(await ask()).code, (await ask()).code, (await ask()).code]).toEqual([0, 0, 20000])
})

it('makes an account for a new number that signs in by code', async () => {
  const mobile = '13911110001'
  const { code, data } = await service.call(byCode, { mobile, bsiCode: 'login', ...await codeFor(mobile) })
  expect(code).toBe(0)
  // The default nickname ends in the last four digits of the number.
  expect(await service.call(profile, {}, data.token)).toMatchObject({ data: { bindPhone: mobile, nickName: '用户0001' } })
})

it('accepts a code only once, in time, and for the phone number and the purpose that it was sent for', async () => {
  const mobile = '13911110002'
  // Sends a fresh, valid code each time and then overrides parts of it, so a refusal comes from
  // the changed part alone.
  const use = async (changed: object) => {
    const { message } = await service.call(byCode, { mobile, bsiCode: 'login', ...await codeFor(mobile), ...changed })
    return message
  }
  const used = await codeFor(mobile)
  await service.call(byCode, { mobile, bsiCode: 'login', ...used })
  expect(await use(used)).toBe('验证码已过期，请重新获取')
  expect(await use({ smsCodeSign: '' })).toBe('请先获取验证码')
  // The code is good, but it was sent to a different number.
  expect(await use({ mobile: '13911110003' })).toBe('验证码错误')
  // Right number and right code, but sent for registration and not for sign-in.
  expect(await use(await codeFor(mobile, 'regist'))).toBe('验证码错误')

  const guessed = await codeFor(mobile)
  // Five misses against one sign use it up. Newer codes are sent to the number meanwhile, so the
  // misses must be counted per code, not per number.
  for (let time = 0; time < 5; time++) expect(await use({ ...guessed, smsCode: '000000' })).toBe('验证码错误')
  expect(await use(guessed), 'after five wrong tries').toBe('验证码已过期，请重新获取')

  const old = await codeFor(mobile)
  // Five minutes are enough for a code to run out.
  later(5)
  expect(await use(old)).toBe('验证码已过期，请重新获取')
})

it('registers a phone number without an account, with a password that mixes letters and digits', async () => {
  const attempt = async (mobile: string, password: string) =>
    (await service.call(register, { mobile, bsiCode: 'regist', loginPwd: password, ...await codeFor(mobile, 'regist') })).message
  // Seven letters pass the length rule and fail for want of a digit; 'abc12' below mixes both but
  // is one sign too short.
  expect(await attempt('13911110004', 'abcdefg')).toBe('密码须同时包含字母和数字')
  expect(await attempt('13911110004', 'abc12')).toBe('密码长度须为6-20位')
  expect(await attempt(alone.mobile, 'abc123')).toBe('该手机号已注册')
  // The same number still registers, so the refused attempts above made no account.
  expect(await attempt('13911110004', 'abc123')).toBe('success')
  expect(await service.call(byPassword, { loginCode: '13911110004', loginPwd: 'abc123' })).toMatchObject({ code: 0 })
})

it('ends every session when a forgotten password is set anew', async () => {
  const { mobile } = withoutPassword
  // Signs in by code, because this account has no password yet; the reset below gives it its
  // first.
  const { data: keys } = await service.call(byCode, { mobile, bsiCode: 'login', ...await codeFor(mobile) })
  const sent = await service.call(forgot, { mobile, bsiCode: 'pwdforget' })
  expect(await service.call(resetPassword, { mobile, bsiCode: 'pwdforget', newPwd: 'abc1234', ...service.typed(sent.data) })).toMatchObject({ code: 0 })
  // The token was good until the reset, which must end sessions opened earlier.
  expect(await service.call(profile, {}, keys.token)).toMatchObject({ code: 23006 })
  expect(await service.call(byPassword, { loginCode: mobile, loginPwd: 'abc1234' })).toMatchObject({ code: 0 })
})

it('signs in by a QR code that the mobile app scans, once', async () => {
  const deviceId = 'device-1'
  const { data: { qrToken } } = await service.call('/lh-usrctr/pws/usrctr/qr/login/code', { deviceId })
  const state = async (device = deviceId) => (await service.call(qrState, { deviceId: device, qrToken })).data
  expect(await state()).toEqual({ qrStatus: 1 })
  // Without a mobile number the app has only scanned the code; with one, as below, the user has
  // confirmed.
  await hand('/app', { qrToken })
  expect(await state()).toEqual({ qrStatus: 2 })
  await hand('/app', { qrToken, mobile: alone.mobile })
  // A different device learns nothing, and its question must not use up the code, which the right
  // device still reads next.
  expect(await state('another device')).toEqual({ qrStatus: 0 })

  const confirmed = await state()
  if (confirmed.qrStatus !== 3) throw new Error('Not confirmed')
  expect(await service.call(profile, {}, confirmed.loginData.token)).toMatchObject({ data: { bindPhone: alone.mobile } })
  // Reading status 3 removed the code, so the keys cannot be fetched twice.
  expect(await state()).toEqual({ qrStatus: 0 })
})

it('signs in by WeChat, and binds a new identity to an account first', async () => {
  // A whole round: the client gets a code, WeChat ties an identity to it, and the client exchanges
  // it.
  const scan = async (openId: string) => {
    const { code = '' } = await hand('/wechat/code', {})
    await hand('/wechat/scan', { code, openId })
    return service.call(byWechat, { ifcBindAppId: 'app', code })
  }
  expect(await scan('wx-bound-1')).toMatchObject({ code: 0, data: { status: 1 } })
  expect(await service.call(byWechat, { ifcBindAppId: 'app', code: 'made-up' })).toMatchObject({ code: 1001, message: '二维码已失效，请重新扫码' })

  const userOpenid = 'wx-new-1'
  const bind = async (mobile: string, openId = userOpenid) => {
    const sent = await service.call(wechatCode, { mobile, bsiCode: 'login' })
    return service.call(bindWechat, { mobile, userOpenid: openId, ifcBindAppId: 'app', ...service.typed(sent.data) })
  }
  // An identity named by the client does not count until WeChat has shown it in an exchange.
  expect(await bind(alone.mobile), 'never scanned').toMatchObject({ code: 1001 })
  // Status 3 means that no account has this identity yet; the exchange also opens the time in
  // which it may be bound.
  expect(await scan(userOpenid)).toMatchObject({ code: 0, data: { status: 3, openId: userOpenid } })
  expect(await bind(wechat.mobile)).toMatchObject({ code: 1001, message: '该手机号已绑定其他微信' })
  expect(await bind(alone.mobile)).toMatchObject({ code: 0 })
  // The same identity now leads straight to the account, with status 1.
  expect(await scan(userOpenid)).toMatchObject({ code: 0, data: { status: 1 } })
})

it('binds an account to the WeChat identity that scans its QR code, once', async () => {
  const token = await service.signIn(specialist.mobile)
  expect((await service.call('/lh-usrctr/uws/wx/qr/code', {}, token)).data.qrCodeUrl).toMatch(/^data:image\/png/)
  const { sign } = service.service.store.codes.find(sent => sent.flow === 'wechatBinding')!
  // This identity belongs to another account. The refusal leaves the sign usable, as the next call
  // succeeds with it.
  expect(await hand('/wechat/bind', { sign, openId: 'wx-bound-1' })).toMatchObject({ status: 400, message: '该微信已绑定其他账号' })
  expect(await hand('/wechat/bind', { sign, openId: 'wx-new-2' })).toMatchObject({ status: 200 })
  // A new identity fails too, because the sign was used by the binding before.
  expect(await hand('/wechat/bind', { sign, openId: 'wx-new-3' })).toMatchObject({ status: 400 })
})
