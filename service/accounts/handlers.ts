import type { AccountServices } from '@/contract/accounts/services'
import type { Handlers } from '../engine/gateway'
import { signIn } from './sign-in'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
export type AccountsUnanswered =
  | '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_get'
  | '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_check'

export const accountHandlers: Handlers<Exclude<keyof AccountServices, AccountsUnanswered>> = {
  ...signIn,
}
