/*
 * Handles sign-in by password or SMS code, registration, forgotten passwords and renewal of keys.
 * Routes that rely on a code spend it first and touch the account only afterwards, so the number
 * is proven by then. Password sign-in is guarded by a count of recent failures, which calls for a
 * captcha once the limit is reached. Successful sign-ins and registrations meet in completeSignIn.
 */
import type { SignInKeys, SignInServices } from '@/contract/accounts/sign-in'
import { takeKeptPlaces } from '../../companies/team/membership'
import { Answer, Code, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers } from '../../engine/gateway'
import { text } from '../../engine/read'
import type { Service } from '../../service'
import { newCaptcha } from '../codes/captchas'
import { mobileNumber, sendCode, spendCode } from '../codes/codes'
import { countWrongTry, forgetWrongTries, mayTry } from '../codes/wrong-tries'
import { checkedFirstPassword, checkedPassword, hashPassword, isPassword } from '../passwords'
import type { User } from '../records'
import { endSessions, issueKeys, refreshKeys, refuseDisabled } from '../tokens'
import { createUser, userByPhone } from '../users'

export const signIn: Handlers<keyof SignInServices> = {
  '/lh-usrctr/pws/usrctr/pwd_loginflow/do_login': ({ request, ...service }) => {
    const mobile = text(request.loginCode, 20)
    // Asked before the password is compared, so a blocked try reveals nothing about it and is not
    // counted. With a limit of 3, the fourth try needs a captcha.
    if (!mayTry(service, mobile, request.captchaImgCheck))
      return new Answer(Code.CAPTCHA, '', { loginStatus: 3, captchaImg: newCaptcha(service, 'login') })
    const user = userByPhone(service, mobile)
    if (!user || !isPassword(text(request.loginPwd), user.password)) {
      // Unknown numbers are counted too, so they lead to a captcha just as existing accounts do.
      countWrongTry(service, mobile)
      return new Answer(Code.REFUSED, '手机号或密码错误')
    }
    // Success clears the count, so later slips start again from none.
    forgetWrongTries(service, mobile)
    return { ...completeSignIn(service, user), loginStatus: 1 }
  },

  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_send': ({ request, ...service }) =>
    sendCode(service, {
      flow: request.bsiCode === 'regist' ? 'regist' : 'login',
      target: mobileNumber(request.mobile),
      proof: request.captchaImgCheck,
    }),

  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_login': ({ request, ...service }) => {
    const mobile = mobileNumber(request.mobile)
    const sent = spendCode(service, { flow: 'login', target: mobile, code: request.smsCode, sign: request.smsCodeSign })
    if (sent instanceof Answer) return sent
    // The spent code has proven the number, which is enough to open an account without a password.
    return completeSignIn(service, userByPhone(service, mobile) ?? createUser(service, mobile))
  },

  '/lh-usrctr/pws/usrctr/mobile_loginflow/do_sms_code_regist': ({ request, ...service }) => {
    const mobile = mobileNumber(request.mobile)
    // Checked ahead of the code, so that a refused password leaves the code unspent for another
    // attempt.
    const password = checkedFirstPassword(request.loginPwd)
    const sent = spendCode(service, { flow: 'regist', target: mobile, code: request.smsCode, sign: request.smsCodeSign })
    if (sent instanceof Answer) return sent
    // Comes after the code, so only someone who received it learns that the number is registered.
    if (userByPhone(service, mobile)) return refuse('该手机号已注册')
    return completeSignIn(service, createUser(service, mobile, { password: hashPassword(password) }))
  },

  '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_send': ({ request, ...service }) =>
    sendCode(service, { flow: 'pwdforget', target: mobileNumber(request.mobile), proof: request.captchaImgCheck }),

  '/lh-usrctr/pws/usrctr/pwd_forgetflow/do_sms_code_resetpwd': ({ request, ...service }) => {
    const mobile = mobileNumber(request.mobile)
    const password = checkedPassword(request.newPwd)
    const sent = spendCode(service, { flow: 'pwdforget', target: mobile, code: request.smsCode, sign: request.smsCodeSign })
    if (sent instanceof Answer) return sent
    const { userId } = userByPhone(service, mobile) ?? refuse('该手机号未注册')
    service.store.users.patch(userId, { password: hashPassword(password) })
    // Old failures would otherwise still demand a captcha when the user signs in with the new
    // password.
    forgetWrongTries(service, mobile)
    // No session is named as the caller's own, since this route works without being signed in; the
    // user signs in anew.
    endSessions(service, userId)
  },

  '/lh-usrctr/pws/usrctr/user_session/do_refresh_token': ({ request, ...service }) =>
    refreshKeys(service, text(request.refreshToken)),
}

/** How every way of signing in ends: the user joins the companies that have added this phone number. */
export function completeSignIn(service: Service, user: Stored<User>): SignInKeys {
  // Comes before the places are taken, so a disabled account joins no company and gets no keys.
  refuseDisabled(user)
  takeKeptPlaces(service, user.userId)
  return issueKeys(service, user.userId)
}
