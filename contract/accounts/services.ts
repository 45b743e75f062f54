import type { SignInServices } from './sign-in'

export interface AccountServices extends SignInServices {}
