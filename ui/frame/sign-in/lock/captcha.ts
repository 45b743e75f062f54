import { pick } from 'lodash-es'
import type { CaptchaAnswer, CaptchaDemand } from '@/ui/kit/codes/LhVerifyCode.vue'

/** Lets the user solve the captcha that the service has demanded, or a new one. */
export type Solve = (demand?: CaptchaDemand) => Promise<CaptchaAnswer | undefined> | undefined

export const proofOf = (answer: CaptchaAnswer) => pick(answer, ['bsiCode', 'captcha', 'captchaToken'])
