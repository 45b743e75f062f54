import dayjs from 'dayjs'
import type { DateTime } from '@/contract/envelope'

/** The amounts that searches offer, in 万元: the least and the most, one of which may be missing. */
export const amountRanges = [
  { label: '10万以内', value: ',10' },
  { label: '10-50万', value: '10,50' },
  { label: '50-100万', value: '50,100' },
  { label: '100-500万', value: '100,500' },
  { label: '500-1000万', value: '500,1000' },
  { label: '1000-5000万', value: '1000,5000' },
  { label: '5000万以上', value: '5000,' },
]

export function boundsOf(range: string): [least: string, most: string] {
  const [least, most = ''] = range.split(',')
  return [least, most]
}

/** From the first second of one day to the last second of another. Either day may be missing. */
export function wholeDays(first: dayjs.ConfigType, last: dayjs.ConfigType): [start: DateTime, end: DateTime] {
  return [first ? dayjs(first).format('YYYY-MM-DD 00:00:00') : '', last ? dayjs(last).format('YYYY-MM-DD 23:59:59') : '']
}

/** The last so many days, including today. */
export const lastDays = (days: number, today: dayjs.ConfigType = dayjs()) => wholeDays(dayjs(today).subtract(days - 1, 'day'), today)
