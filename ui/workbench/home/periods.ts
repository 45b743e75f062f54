import { now } from '@/ui/core/now'

/** The periods of the bid statistics. The service expects their `value`. */
export const timeTabs = [
  { value: 1, label: '本月' },
  { value: 2, label: '季度' },
  { value: 3, label: '本年度' },
]

/** The current month, quarter or year in words. */
export function getStartDateEndDate(timeType: number): string {
  const today = now()
  const month = today.month() + 1
  const quarter = Math.ceil(month / 3) * 3
  const months = { 1: month, 2: `${quarter - 2}~${quarter}`, 3: '1~12' }[timeType]
  return `${today.year()}年${months}月`
}
