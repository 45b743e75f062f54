import { validateCreditCode, validateIdCard, validateLandline, validateMobile } from './validators'

/* What people type and paste, as records hold it. */

/** The usual signs in place of full-width ones and of other dashes, without marks that nobody sees. */
export const plain = (text: string) => text.normalize('NFKC').replace(/[\p{Pd}−]/gu, '-').replace(/\p{Cf}/gu, '').trim()

/** A credit code or an ID number without what groups it. An incomplete one stays as it is being typed. */
export function readCode(text: string): string {
  const code = plain(text).replace(/[\s-]/g, '')
  return validateCreditCode(code) || validateIdCard(code) ? code : text.trimStart()
}

/** A phone number within the country: a mobile one as bare digits, others with their hyphens. An incomplete one stays as it is being typed. */
export function readPhone(text: string): string {
  const number = plain(text).replace(/\s/g, '').replace(/^(\+|00)86-?/, '')
  const digits = number.replaceAll('-', '')
  if (validateMobile(digits)) return digits
  return validateLandline(number) ? number : text.trimStart()
}

/** Spreadsheets show a long number as "6.22202E+18": most of its digits are lost. */
export const isRounded = (text: string) => /\dE\+\d/i.test(text)

/** The digits of an account number. A rounded one stays for its user to see. */
export function readAccount(text: string): string {
  const written = plain(text)
  return isRounded(written) ? written : written.replace(/\D/g, '')
}
