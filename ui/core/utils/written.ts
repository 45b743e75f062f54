import { validateCreditCode, validateIdCard, validateLandline, validateMobile } from './validators'

/* What people type and paste, as records hold it. */

/** The text with plain characters in place of full-width ones, other dashes and the Chinese full stop, and without invisible characters. */
export const plain = (text: string) => text.normalize('NFKC').replace(/[\p{Pd}−]/gu, '-').replace(/\p{Cf}/gu, '').replaceAll('。', '.').trim()

/** A code as it was given out, also where it was typed with blanks. */
export const unspaced = (text: string) => plain(text).replace(/\s/g, '')

/** Without the blanks and hyphens that group a long number. */
export const ungrouped = (text: string) => unspaced(text).replaceAll('-', '')

/** A credit code or an ID number without what groups it. An incomplete one stays as it is being typed. */
export function readCode(text: string): string {
  const code = ungrouped(text)
  return validateCreditCode(code) || validateIdCard(code) ? code : text.trimStart()
}

/** Area code, number and extension with hyphens between them, whatever separated them before. */
const hyphened = (number: string) => number
  .replace(/(?:-|[-,(]?(?:转|分机|ext\.?)+:?)(\d+)\)?$/i, '-$1')
  .replace(/^(0(?:10|2\d|[3-9]\d\d))-?(\d{3,4})-?(\d{4})(?!\d)/, '$1-$2$3')

/** A phone number within the country: a mobile one as bare digits, others with their hyphens. An incomplete one stays as it is being typed. */
export function readPhone(text: string): string {
  const [, abroad, number = ''] = /^(\(?(?:\+|00)86\)?-?)?(.*)$/.exec(unspaced(text)) ?? []
  const digits = number.replaceAll('-', '')
  if (validateMobile(digits)) return digits
  const bare = number.replace(/^\(0\)/, '0').replace(/^\((0?(?:10|[2-9]\d{1,2}))\)-?/, '$1-')
  // For callers from abroad an area code is written without its 0. Only one begins with a 1: 10.
  const full = abroad && /^(10|[2-9])/.test(bare) && !bare.startsWith('400') ? `0${bare}` : bare
  // A number that is valid without hyphens gets none: whoever deletes one in the box must not find it back.
  const landline = validateLandline(full) ? full : hyphened(full)
  return validateLandline(landline) ? landline : text.trimStart()
}

/** Spreadsheets show a long number as "6.22202E+18": most of its digits are lost. */
export const isRounded = (text: string) => /\dE\+\d/i.test(text)

/** The digits of an account number. Whatever else was written with them stays for its user to see. */
export function readAccount(text: string): string {
  const number = ungrouped(text)
  return /^\d*$/.test(number) ? number : text.trimStart()
}
