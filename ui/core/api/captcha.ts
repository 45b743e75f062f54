/*
 * Fetches a captcha picture and checks the user's answer to it, under the common path or a flow's
 * own.
 */
import type { CaptchaProof, CaptchaServices } from '@/contract/accounts/codes'
import { post } from '../request/post'

type PicturePath = Extract<keyof CaptchaServices, `${string}img_get`>
type CheckPath = Extract<keyof CaptchaServices, `${string}img_check`>

/** The sign-in flows have captcha paths of their own. */
export const generateVerifyCode = (bsiCode: string, url?: PicturePath | '') =>
  post(url || '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_get')({ bsiCode })

/**
 * `||` makes an empty `url` fall back to the common path too.
 */
export const verificationCode = (proof: CaptchaProof, url?: CheckPath | '') =>
  post(url || '/lh-usrctr/pws/usrctr/common/captcha_img/do_captcha_img_check')(proof)
