/*
 * Plays through what users do with their own account: edit the profile, change phone number or
 * password, unlock the client. All tests share one running service, so what one changes stays for
 * the next. The phone test gives the account `alone` another number, and must therefore come after
 * the profile test, which signs in with the old one. The other tests use accounts of their own,
 * which keeps sessions and wrong tries apart. `service.typed` turns the answer to a sent code into
 * the fields that a user would send back.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { sampleAccounts } from '../samples/people'
import { startTestService, type TestService } from '../testing'

const profile = '/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get'
const change = '/lh-usrctr/uws/usrctr/acc_inf/do_user_inf_mdf'
const flow = '/lh-usrctr/uws/usrctr/mobile_changeflow'

let service: TestService
// The high limit lets the tests request codes repeatedly without being asked for a captcha.
beforeAll(async () => { service = await startTestService({ settings: { codesBeforeCaptcha: 100 } }) })
afterAll(() => service.stop())

it('changes the given fields of the profile and no others', async () => {
  const token = await service.signIn(sampleAccounts.alone.mobile)
  const { data: picture } = await service.upload('/lh-usrctr/uws/usrctr/acc_inf/head_img_upload', 'me.png', 'picture', token)
  // Markup and a quote in the name must come back exactly as typed, neither escaped nor stripped.
  await service.call(change, { nickName: `<b>O'Neil</b>` }, token)
  // This call names the picture alone; the nickname set before has to survive it.
  await service.call(change, { headImg: { srcImgUrl: picture.url } }, token)
  expect((await service.call(profile, {}, token)).data).toMatchObject({ nickName: `<b>O'Neil</b>`, headImg: { srcImgUrl: picture.url } })
  expect(await service.call(change, { headImg: { srcImgUrl: 'https://elsewhere.example/a.png' } }, token)).toMatchObject({ code: 1001 })
})

it('changes the phone number only after codes to the old and the new number were typed', async () => {
  const token = await service.signIn(sampleAccounts.alone.mobile)
  const mobile = '13922220001'
  const toNew = (oldSmsCodeSign: string, target = mobile) => service.call(`${flow}/do_new_sms_code_send`, { mobile: target, oldSmsCodeSign }, token)

  const { data: sent } = await service.call(`${flow}/do_old_sms_code_send`, {}, token)
  const code = service.typed(sent)
  // The sign of a code that was merely sent proves nothing yet. Only the check below returns a
  // sign that counts as proof.
  expect(await toNew(code.smsCodeSign), 'code not checked').toMatchObject({ code: 1001 })
  const { data: { smsCodeSign: proof } } = await service.call(`${flow}/do_old_sms_code_check`, code, token)
  // A refusal doesn't use the proof up: the same one serves again further down.
  expect(await toNew(proof, sampleAccounts.creator.mobile)).toMatchObject({ code: 1001, message: '该手机号已被使用' })
  // The proof belongs to the user who earned it, so it is worthless in another user's session.
  const stranger = await service.signIn(sampleAccounts.specialist.mobile)
  expect(await service.call(`${flow}/do_new_sms_code_send`, { mobile, oldSmsCodeSign: proof }, stranger), 'another user').toMatchObject({ code: 1001 })

  const ofNew = service.typed((await toNew(proof)).data)
  // The code was sent to `mobile` and can't confirm a different number. It stays usable, as the
  // next call shows.
  expect(await service.call(`${flow}/do_new_mobile_change`, { mobile: '13922220002', ...ofNew }, token), 'another number').toMatchObject({ code: 1001 })
  expect(await service.call(`${flow}/do_new_mobile_change`, { mobile, ...ofNew }, token)).toMatchObject({ code: 0 })
  expect((await service.call(profile, {}, await service.signIn(mobile))).code).toBe(0)
})

it('sets a new password by a code, once, and ends the user\'s other sessions', async () => {
  const { mobile } = sampleAccounts.bystander
  // Two sessions of one user: the password is changed in the first, and the second must end by it.
  const [here, elsewhere] = [await service.signIn(mobile), await service.signIn(mobile)]
  const { data } = await service.call('/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_send', { bsiCode: 'pwdreset' }, here)
  const code = service.typed(data)
  const set = (newPwd: string) => service.call('/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_resetpwd', { ...code, newPwd }, here)
  // Checking the code doesn't spend it; setting the password does.
  expect((await service.call('/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_valid', code, here)).code).toBe(0)
  // Five characters, one below the minimum. The refusal leaves the code unspent, so the next call
  // succeeds with it.
  expect((await set('short')).message).toBe('密码长度须为6-20位')
  expect((await set('new-password')).code).toBe(0)
  expect((await set('new-password')).code, 'used').toBe(1001)
  expect((await service.call(profile, {}, here)).code).toBe(0)
  // 23006 is the answer to a session that has ended, while the session that made the change goes
  // on.
  expect((await service.call(profile, {}, elsewhere)).code).toBe(23006)
})

it('unlocks the client by password or code, and asks for a captcha after three wrong tries', async () => {
  const token = await service.signIn(sampleAccounts.estimator.mobile)
  const byPassword = (loginPwd: string) => service.call('/lh-usrctr/uws/usrctr/unlock/do_passwd_unlock', { loginPwd }, token)
  const { data } = await service.call('/lh-usrctr/uws/usrctr/unlock/do_sms_code_send', {}, token)
  // The given fields override the typed ones, so a wrong code is still sent with the right sign.
  const byCode = (smsCode: object) => service.call('/lh-usrctr/uws/usrctr/unlock/do_sms_code_unlock', { ...service.typed(data), ...smsCode }, token)

  expect(await byPassword(service.service.settings.samplePassword)).toMatchObject({ code: 0, data: { unlockStatus: 1 } })
  expect(await byPassword('wrong')).toMatchObject({ code: 1001, message: '密码错误' })
  expect(await byCode({ smsCode: '1' })).toMatchObject({ code: 1001, message: '验证码错误' })
  // The wrong code above didn't spend the sent one. This success also clears the tally, which
  // stood at two: one wrong password and one wrong code.
  expect(await byCode({})).toMatchObject({ code: 0, data: { unlockStatus: 1 } })
  for (let time = 0; time < 3; time++) await byPassword('wrong')
  // The tally is at three now, so the fourth try gets a captcha instead of 密码错误.
  expect(await byPassword('wrong')).toMatchObject({ code: 20000, data: { unlockStatus: 3, captchaImg: { bsiCode: 'unlock' } } })
})
