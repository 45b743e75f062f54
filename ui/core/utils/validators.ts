/*
 * Checks of how a text is written, and the rules for forms that are made of them.
 */

export function validatePassword(text: string): boolean {
  return /^(?=.*[a-z])(?=.*\d)[a-z\d@!#$%^&*?()]{6,20}$/i.test(text)
}

export function validateMobile(text: string): boolean {
  return /^1[3-9]\d{9}$/.test(text)
}

/** With or without area code and extension, or a 400 service number. An area code without a hyphen is told by its 0. */
export function validateLandline(text: string): boolean {
  return /^((\d{3}-|0\d{2})?\d{8}|(\d{4}-|0\d{3})?\d{7,8})(-\d+)?$/.test(text) || /^400(-\d{3}-\d{4}|\d{7}|-\d{4}-\d{3})$/.test(text)
}

export const validatePhone = (text: string) => validateLandline(text) || validateMobile(text)

/** 18 or 15 characters around a date of birth that exists; the check character isn't computed. */
export function validateIdCard(text: string): boolean {
  const [, year, month, day] = /^\d{6}((?:19|20)\d{2})(\d{2})(\d{2})\d{3}[\dX]$/i.exec(text) ?? /^\d{6}(\d{2})(\d{2})(\d{2})\d{2}[\dX]$/i.exec(text) ?? []
  return year !== undefined && Number(day) >= 1 && Number(day) <= daysIn(Number(year), Number(month))
}

/** Of years with two digits, every fourth one counts as a leap year. */
function daysIn(year: number, month: number): number {
  const leap = year % 4 === 0 && (year < 100 || year % 100 !== 0 || year === 2000)
  return [31, leap ? 29 : 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31][month - 1] ?? 0
}

export function validateCreditCode(text: string): boolean {
  return /^[0-9A-HJ-NPQRTUWXY]{2}\d{6}[0-9A-HJ-NPQRTUWXY]{10}$/.test(text)
}

export function validateEmail(text: string): boolean {
  const at = text.lastIndexOf('@')
  const run = '[^<>()[\\]\\\\.,;:\\s@"]+'
  const local = new RegExp(`^(${run}(\\.${run})*|".+")$`)
  const domain = /^(\[\d{1,3}(\.\d{1,3}){3}\]|([a-z\d-]+\.)+[a-z]{2,})$/i
  return at > 0 && local.test(text.slice(0, at)) && domain.test(text.slice(at + 1))
}

/** A rule as the standard form takes it: it calls back with nothing, or with the error to show. */
export type Validator = (rule: unknown, value: string | null | undefined, callback: (error?: Error) => void) => void

type RuleMaker = (required?: boolean, msg?: string) => Validator

function ruleMaker(noun: string, test: (text: string) => boolean, complaint = '请输入正确的'): RuleMaker {
  return (required = false, msg = noun) => (_rule, value, callback) => {
    if (!value) callback(required ? new Error(`请输入${msg}`) : undefined)
    else callback(test(value) ? undefined : new Error(complaint + msg))
  }
}

export const passwordValidator = ruleMaker('密码', validatePassword, '请输入6-20位至少包含一个字母和一个数字的')
export const mobileValidator = ruleMaker('手机号', validateMobile)
export const landlineValidator = ruleMaker('座机号码', validateLandline)
export const mobileAndLandlineValidator = ruleMaker('电话号码', validatePhone)
export const idCardValidator = ruleMaker('身份证', validateIdCard)
export const creditCodeValidator = ruleMaker('统一信用代码', validateCreditCode)
export const emailValidator = ruleMaker('邮箱', validateEmail)
