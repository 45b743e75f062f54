import { isRounded, plain } from '@/ui/core/utils/written'

/** A number, and behind it the unit. Commas stand between thousands only. */
const writing = /^([+-]?(?:\d{1,3}(?:,\d{3})+|\d*)(?:\.\d*)?(?:e[+-]?\d+)?)\s*(m2|\D*)$/i

/** Other ways to write a unit. */
const units: Record<string, string> = { 万: '万元', m2: '平方米', 平米: '平方米' }
const full = (unit: string) => units[unit] ?? unit

/** The number that people mean by "¥1,234.50" or "5000元". Nothing for a text that is no number, or has another unit than its field. */
export function readAmount(text: string, unit = ''): number | undefined {
  const [, minus = '', yuan, written = ''] = /^([+-]?)\s*(¥?)\s*(.*)$/.exec(plain(text)) ?? []
  const [, figures, named] = writing.exec(minus + written) ?? []
  const number = figures && !isRounded(figures) ? Number(figures.replaceAll(',', '')) : NaN
  const meant = named || (yuan && unit ? '元' : unit)
  return Number.isFinite(number) && full(meant) === full(unit) ? number : undefined
}

/** What is wrong with a value. One that is no amount holds the text as it was typed. */
export function amountFault(value: unknown, unit = '', min = -Infinity): string | undefined {
  if (typeof value !== 'string' || !value.trim()) return undefined
  const amount = readAmount(value, unit)
  if (amount === undefined) return unit ? `请输入正确的数字，单位为${full(unit)}` : '请输入正确的数字'
  return amount < min ? `不能小于${min}` : undefined
}
