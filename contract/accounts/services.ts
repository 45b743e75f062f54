/*
 * Joins six maps of sign-in and account calls into one, each path leading to its request and
 * reply.
 */
import type { CredentialServices, OwnAccountServices } from './account'
import type { CaptchaServices } from './codes'
import type { AppQrServices, SignInServices, WechatServices } from './sign-in'

export interface AccountServices extends SignInServices,
  AppQrServices,
  WechatServices,
  CaptchaServices,
  OwnAccountServices,
  CredentialServices {}
