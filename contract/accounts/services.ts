import type { OwnAccountServices } from './account'
import type { CaptchaServices } from './codes'
import type { SignInServices } from './sign-in'

export interface AccountServices extends SignInServices, CaptchaServices, OwnAccountServices {}
