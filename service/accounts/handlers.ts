import type { AccountServices } from '@/contract/accounts/services'
import type { Handlers } from '../engine/gateway'
import { account } from './account'
import { appQr } from './app-qr'
import { captchas } from './codes/captchas'
import { credentials } from './credentials'
import { signIn } from './sign-in'
import { wechat } from './wechat'

export const accountHandlers: Handlers<keyof AccountServices> = {
  ...signIn,
  ...appQr,
  ...wechat,
  ...captchas,
  ...account,
  ...credentials,
}
