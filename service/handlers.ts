import type { ServicePath } from '@/contract/services'
import { signIn } from './accounts/sign-in'
import type { Handlers } from './engine/gateway'
import { companies } from './platform/companies'
import { profile } from './platform/profile'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
type Unanswered =
  | '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_get'
  | '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_check'

export const handlers: Handlers<Exclude<ServicePath, Unanswered>> = {
  ...signIn,
  ...profile,
  ...companies,
}
