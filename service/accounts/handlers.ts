import type { AccountServices } from '@/contract/accounts/services'
import { appQr } from './app-qr'
import { captchas } from './codes/captchas'
import { signIn } from './sign-in'
import { wechat } from './wechat'

/** Paths that get "unknown path" for now. */
export type AccountsUnanswered = Exclude<keyof AccountServices, keyof typeof accountHandlers>

export const accountHandlers = {
  ...signIn,
  ...appQr,
  ...wechat,
  ...captchas,
}
