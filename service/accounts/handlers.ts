/*
 * Merges the handler maps of the account services into one, keyed by request path; if two maps
 * shared a path, the later spread would win.
 */
import type { AccountServices } from '@/contract/accounts/services'
import type { Handlers } from '../engine/gateway'
import { account } from './account'
import { captchas } from './codes/captchas'
import { credentials } from './credentials'
import { appQr } from './sign-in/app-qr'
import { signIn } from './sign-in/sign-in'
import { wechat } from './sign-in/wechat'

export const accountHandlers: Handlers<keyof AccountServices> = {
  ...signIn,
  ...appQr,
  ...wechat,
  ...captchas,
  ...account,
  ...credentials,
}
