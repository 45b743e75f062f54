/*
 * Signs in by a WeChat identity, and binds one that has no account yet. The first call exchanges a
 * scanned code for the identity, and either signs its user in or returns status 3. The client then
 * requests an SMS code and sends it with the identity to be bound.
 */
import type { WechatServices } from '@/contract/accounts/sign-in'
import { Answer, refuse } from '../../engine/answers'
import type { Handlers } from '../../engine/gateway'
import { text } from '../../engine/read'
import { mobileNumber, sendCode, spendCode } from '../codes/codes'
import { createUser, userByPhone } from '../users'
import { completeSignIn } from './sign-in'

export const wechat: Handlers<keyof WechatServices> = {
  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_wx_login': ({ request, ...service }) => {
    const { store, clock } = service
    const given = store.wechatCodes.get(text(request.code))
    if (!given?.openId || given.exchangedAt || given.end <= clock.now()) return refuse('二维码已失效，请重新扫码')
    const { code, openId } = given
    // Marked as used before the account is looked up, yet kept, because the binding step searches
    // for this time.
    store.wechatCodes.patch(code, { exchangedAt: clock.now() })
    const user = store.users.find(each => each.wxOpenId === openId)
    return user ? { ...completeSignIn(service, user), status: 1, openId } : { status: 3, openId }
  },

  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_sms_code_send': ({ request, ...service }) =>
    sendCode(service, { flow: 'wechat', target: mobileNumber(request.mobile), proof: request.captchaImgCheck }),

  '/lh-usrctr/pws/usrctr/wxapp_loginflow/do_wx_phone_login': ({ request, ...service }) => {
    const { store, clock, settings } = service
    const mobile = mobileNumber(request.mobile)
    const openId = text(request.userOpenid)
    const shownSince = clock.now() - settings.wechatBindingLife
    // The client names the identity itself, so it must match a code exchanged within
    // wechatBindingLife; one never exchanged counts as time 0.
    if (!store.wechatCodes.find(given => given.openId === openId && (given.exchangedAt ?? 0) > shownSince))
      return refuse('微信授权已失效，请重新扫码')
    const sent = spendCode(service, { flow: 'wechat', target: mobile, code: request.smsCode, sign: request.smsCodeSign })
    if (sent instanceof Answer) return sent

    const user = userByPhone(service, mobile) ?? createUser(service, mobile)
    // Binding the same identity again is allowed, a different one is not; the next line keeps an
    // identity to one account.
    if (user.wxOpenId && user.wxOpenId !== openId) return refuse('该手机号已绑定其他微信')
    if (store.users.find(each => each.wxOpenId === openId && each.userId !== user.userId)) return refuse('该微信已绑定其他账号')
    return completeSignIn(service, store.users.patch(user.userId, { wxOpenId: openId }))
  },
}
