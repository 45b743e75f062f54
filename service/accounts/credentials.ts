/*
 * Lets a signed-in user change the bound phone number or the password, with codes sent by SMS as
 * proof. A change of number runs through four calls in order: a code to the old number, its check,
 * a code to the new number, and the change itself. The check leaves a proof on the code's record,
 * which the third call looks up. A password reset sends a code, may check it, and spends it
 * together with the new password.
 */
import type { CredentialServices } from '@/contract/accounts/account'
import { Answer, refuse } from '../engine/answers'
import type { Handlers } from '../engine/gateway'
import { text } from '../engine/read'
import type { Service } from '../service'
import { checkCode, mobileNumber, newSign, sendCode, sendToSelf, spendCode, typedBySelf } from './codes/codes'
import { checkedPassword, hashPassword } from './passwords'
import { endSessions } from './tokens'
import { userByPhone } from './users'

export const credentials: Handlers<keyof CredentialServices> = {
  '/lh-usrctr/uws/usrctr/mobile_changeflow/do_old_sms_code_send': call => sendToSelf(call, 'oldMobile'),

  '/lh-usrctr/uws/usrctr/mobile_changeflow/do_old_sms_code_check': (call) => {
    const sent = spendCode(call, typedBySelf(call, 'oldMobile'))
    if (sent instanceof Answer) return sent
    const proof = newSign()
    // The spent record lives on as the carrier of the proof, with a fresh codeLife counted from
    // now.
    call.store.codes.patch(sent.sign, { proof, end: call.clock.now() + call.settings.codeLife })
    return { smsCodeSign: proof }
  },

  // Only who has proven the old number gets a code for the new one, which thus proves both.
  '/lh-usrctr/uws/usrctr/mobile_changeflow/do_new_sms_code_send': ({ request, viewer: { userId }, ...service }) => {
    const proof = text(request.oldSmsCodeSign)
    const proven = service.store.codes.find(sent => sent.proof === proof && sent.userId === userId && sent.end > service.clock.now())
    if (!proven) return refuse('旧手机号验证已失效，请重新验证')
    const mobile = mobileNumber(request.mobile)
    refuseTaken(service, mobile)
    return sendCode(service, { flow: 'newMobile', target: mobile, userId, proof: request.captchaImgCheck })
  },

  '/lh-usrctr/uws/usrctr/mobile_changeflow/do_new_mobile_change': (call) => {
    const { store, request, viewer: { userId } } = call
    const mobile = mobileNumber(request.mobile)
    // The code went to the new number, so that number replaces the target, and a code sent to a
    // different one does not match.
    const sent = spendCode(call, { ...typedBySelf(call, 'newMobile'), target: mobile })
    if (sent instanceof Answer) return sent
    // Asked again, because another account may have taken the number since the code was sent.
    refuseTaken(call, mobile)
    store.users.patch(userId, { bindPhone: mobile })
    // Memberships hold their own copy of the number, so those of this user must follow.
    for (const { entUserId } of store.members.filter(member => member.userId === userId))
      store.members.patch(entUserId, { bindPhone: mobile })
  },

  '/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_send': call => sendToSelf(call, 'pwdreset'),

  '/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_valid': (call) => {
    // Checked but not spent, as the reset below has to spend the same code.
    const sent = checkCode(call, typedBySelf(call, 'pwdreset'))
    if (sent instanceof Answer) return sent
  },

  '/lh-usrctr/uws/usrctr/pwd_resetflow/do_sms_code_resetpwd': (call) => {
    const { request, store, viewer: { userId, sessionId } } = call
    // Comes before the code is spent, so a password of the wrong length does not cost the user the
    // code.
    const password = checkedPassword(request.newPwd)
    const sent = spendCode(call, typedBySelf(call, 'pwdreset'))
    if (sent instanceof Answer) return sent
    store.users.patch(userId, { password: hashPassword(password) })
    endSessions(call, userId, sessionId)
  },
}

function refuseTaken(service: Service, mobile: string) {
  if (userByPhone(service, mobile)) refuse('该手机号已被使用')
}
