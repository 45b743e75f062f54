import { amountFault } from './amounts'
import { dateFault, isDateType } from './dates'
import type { ControlField } from './field'

/** Whether the field's value keeps what was typed even if that can't be read. */
export const staysAsTyped = ({ type }: ControlField) => type === 'input-number' || type === 'bank-input' || isDateType(type)

/** What is wrong with a value that was typed, be its field required or not. */
export function faultOf(value: unknown, { type, attrs }: ControlField): string | undefined {
  if (type === 'input-number') return amountFault(value, String(attrs?.append ?? ''), attrs?.min as number | undefined)
  if (type === 'bank-input') return /^\d{0,30}$/.test(String(value ?? '')) ? undefined : '请输入正确的银行账号'
  return dateFault(value, type)
}
