import type { DateTime } from '@/contract/envelope'
import { APP_ID } from '../settings'
import { localEntry } from './local'

/*
 * When a verification code was last sent, so that a countdown survives the page it runs on. Each place that
 * sends codes counts for itself.
 */

const sendTime = localEntry<number>('SMS_SEND_TIME')
export const getSmsSendTime = sendTime.get
export const setSmsSendTime = (): void => sendTime.set(Date.now())

/** When the last code was sent, in seconds since 1970; 0 when the countdown has been cleared. */
export const { get: getSmsSendingTime, set: setSmsSendingTime } = localEntry<number>('SMS_SENDING_TIME')

interface CodeProof {
  smsCodeSign: string
  smsCodeExpiredTime: DateTime
}

const SMS_NEW_TIME = 'SMS_NEW_TIME'

export function getSmsNewTime(): { date: number, info: CodeProof } | null {
  return JSON.parse(localStorage.getItem(SMS_NEW_TIME) ?? 'null')
}

export function setSmsNewTime({ smsCodeSign, smsCodeExpiredTime }: CodeProof): void {
  localStorage.setItem(SMS_NEW_TIME, JSON.stringify({ date: Date.now(), info: { smsCodeExpiredTime, smsCodeSign } }))
}

/** The last e-mail code, and the earliest time of the next one. Empty once the address has been bound. */
export interface EmailCodeSent {
  sendStatus?: number
  expiredTime?: DateTime
  sign?: string
  sendTime?: number
}

export const { get: getEmailValidateInfo, set: setEmailValidateInfo } = localEntry<EmailCodeSent>(`${APP_ID}_EMAIL_VALIDATE_INFO`)
