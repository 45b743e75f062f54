import { isEqualWith, isNumber, isString } from 'lodash-es'
import { readAmount } from '../controls/amounts'

/** Empty texts and `null` count as missing. */
const withoutEmpty = (value: unknown): unknown =>
  JSON.parse(JSON.stringify({ value }, (_, part: unknown) => part === '' || part === null ? undefined : part))

/** Whether both values mean the same to a form, whose controls make 5000 of "5,000.00": then nobody has changed it. */
export const isSameValue = (one: unknown, other: unknown) =>
  isEqualWith(withoutEmpty(one), withoutEmpty(other), (one: unknown, other: unknown) =>
    isNumber(one) !== isNumber(other) && isString(one) !== isString(other) ? readAmount(String(one)) === readAmount(String(other)) : undefined)
