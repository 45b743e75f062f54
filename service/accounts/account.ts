/*
 * Answers the requests by which signed-in users manage their own account: profile, mail address,
 * unlocking the client and binding WeChat. The user is taken from the call, not from the request.
 * Mail address and code unlock take two steps, sending a code and spending it, and both steps must
 * name the same flow, target and user, or the code isn't accepted. Expected failures that must
 * leave a trace, such as a counted wrong try, are returned as an Answer; the others are thrown by
 * `refuse`.
 */
import { toDataURL } from 'qrcode'
import type { OwnAccountServices } from '@/contract/accounts/account'
import { Answer, Code, refuse } from '../engine/answers'
import type { Handlers } from '../engine/gateway'
import { flag, record, required, text } from '../engine/read'
import { ownerOf, storeUpload } from '../platform/uploads'
import type { Service } from '../service'
import { newCaptcha } from './codes/captchas'
import { newSign, sendCode, sendToSelf, spendCode, typedBySelf } from './codes/codes'
import { countWrongTry, forgetWrongTries, mayTry } from './codes/wrong-tries'
import { isPassword } from './passwords'
import type { User } from './records'
import { self } from './users'

export const account: Handlers<keyof OwnAccountServices> = {
  '/lh-usrctr/uws/usrctr/acc_inf/do_user_inf_mdf': (call) => {
    const { request, store, files, viewer } = call
    // Collects only the fields that the request contains, so that absent ones keep their value. It
    // is written once at the end: if one field is refused, none is changed.
    const change: Partial<User> = {}
    if (request.nickName !== undefined) change.nickName = required(request.nickName, '昵称', 50)
    if (request.bindWechat !== undefined) change.bindWechat = text(request.bindWechat, 50)
    if (request.belonRegionCode !== undefined) change.belonRegionCode = text(request.belonRegionCode, 20)
    // The picture must be an upload that the caller may refer to. An address from elsewhere is
    // refused.
    if (request.headImg !== undefined) change.headImg = files.references({ url: record(request.headImg).srcImgUrl }, ownerOf(call))[0]
    store.users.patch(viewer.userId, change)
  },

  '/lh-usrctr/uws/usrctr/acc_inf/head_img_upload': storeUpload,

  '/lh-usrctr/uws/usrctr/acc_inf/send_code': ({ request, viewer, ...service }) =>
    sendCode(service, { flow: 'email', target: mailAddress(request.email), userId: viewer.userId, proof: request.captchaImgCheck }),

  '/lh-usrctr/uws/usrctr/acc_inf/bind_email': ({ request, viewer: { userId }, ...service }) => {
    const target = mailAddress(request.email)
    const sent = spendCode(service, { flow: 'email', target, userId, code: request.emailCode, sign: request.emailCodeSign })
    if (sent instanceof Answer) return sent
    // With the flag set, the address is unbound instead. That takes a valid code as well.
    service.store.users.patch(userId, { bindEmail: flag(request.flag) ? undefined : target })
  },

  '/lh-usrctr/uws/usrctr/unlock/do_sms_code_send': call => sendToSelf(call, 'unlock'),

  '/lh-usrctr/uws/usrctr/unlock/do_sms_code_unlock': (call) => {
    const { bindPhone } = self(call)
    // Asked before the code is looked at, so that a call which still owes a captcha neither spends
    // the code nor counts as a wrong try. Tries are counted by phone number, and so jointly for
    // codes and passwords.
    if (!mayTry(call, bindPhone, call.request.captchaImgCheck)) return askForCaptcha(call)
    const sent = spendCode(call, typedBySelf(call, 'unlock'))
    if (sent instanceof Answer) {
      countWrongTry(call, bindPhone)
      return sent
    }
    forgetWrongTries(call, bindPhone)
    return { unlockStatus: 1 }
  },

  '/lh-usrctr/uws/usrctr/unlock/do_passwd_unlock': (call) => {
    const { bindPhone, password } = self(call)
    if (!mayTry(call, bindPhone, call.request.captchaImgCheck)) return askForCaptcha(call)
    if (!isPassword(text(call.request.loginPwd), password)) {
      countWrongTry(call, bindPhone)
      // Returned, not thrown, so that the try counted just before stays counted.
      return new Answer(Code.REFUSED, '密码错误')
    }
    forgetWrongTries(call, bindPhone)
    return { unlockStatus: 1 }
  },

  '/lh-usrctr/uws/wx/qr/code': async (call) => {
    const { store, clock, settings, address, viewer: { userId } } = call
    // The binding is stored like a sent code and thereby ends after the same time. Its target is
    // the user's id, not the phone number, so it doesn't bring the user closer to a captcha when
    // codes are sent to that number.
    const { sign } = store.codes.put({
      sign: newSign(), flow: 'wechatBinding', target: String(userId), userId, code: '',
      sentAt: clock.now(), end: clock.now() + settings.codeLife, wrongTries: 0, used: false,
    })
    // The sign stands behind the #, a part of the address that browsers don't send to the server;
    // the page opened there has to read it itself.
    return { qrCodeUrl: await toDataURL(`${address()}/stand-in/#wechat=${sign}`, { margin: 1, width: 320 }) }
  },
}

/**
 * Status 3 tells the client to show the captcha. It sends the solution along with its next try, as
 * `captchaImgCheck`.
 */
function askForCaptcha(service: Service): Answer {
  return new Answer(Code.CAPTCHA, '', { unlockStatus: 3, captchaImg: newCaptcha(service, 'unlock') })
}

function mailAddress(value: unknown): string {
  const address = required(value, '邮箱', 100)
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(address) ? address : refuse('邮箱格式有误')
}
