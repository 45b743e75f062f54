/*
 * Signs a user in by phone number and password, or renews keys from a refresh token. Password
 * sign-in finds the user, compares the hash and ends in completeSignIn, which links waiting
 * memberships before it issues keys. Renewal goes straight to refreshKeys.
 */
import type { SignInKeys, SignInServices } from '@/contract/accounts/sign-in'
import { Answer, Code } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers } from '../engine/gateway'
import { text } from '../engine/read'
import type { Service } from '../service'
import { isPassword } from './passwords'
import type { User } from './records'
import { issueKeys, refreshKeys, refuseDisabled } from './tokens'

type Path =
  | '/lh-usrctr/pws/usrctr/pwd_loginflow/do_login'
  | '/lh-usrctr/pws/usrctr/user_session/do_refresh_token'

export const signIn: Handlers<Path & keyof SignInServices> = {
  '/lh-usrctr/pws/usrctr/pwd_loginflow/do_login': ({ request, ...service }) => {
    const mobile = text(request.loginCode)
    const user = service.store.users.find(each => each.bindPhone === mobile)
    // One answer for both cases, so the reply does not tell whether the number has an account.
    if (!user || !isPassword(text(request.loginPwd), user.password)) return new Answer(Code.REFUSED, '手机号或密码错误')
    return { ...completeSignIn(service, user), loginStatus: 1 as const }
  },

  '/lh-usrctr/pws/usrctr/user_session/do_refresh_token': ({ request, ...service }) =>
    refreshKeys(service, text(request.refreshToken)),
}

/** How every way of signing in ends: the person takes the places that companies have kept for this number. */
export function completeSignIn(service: Service, user: Stored<User>): SignInKeys {
  // Must come first, so that a disabled account neither takes over memberships nor gets keys.
  refuseDisabled(user)
  const { store } = service
  for (const member of store.members.filter(each => !each.userId && each.bindPhone === user.bindPhone))
    store.members.patch(member.entUserId, { userId: user.userId, jobStepStatus: 1 })
  return issueKeys(service, user.userId)
}
