import dayjs from 'dayjs'
import type { DateTime } from '@/contract/envelope'
import { now } from '../now'

const HOUR = 60
const DAY = 24 * HOUR

/** The time left in days, hours and minutes, "beyond" once it is past, nothing without a readable time. */
export function calculateTimeDifference(time: DateTime | null | undefined): string | null {
  if (!time || !dayjs(time).isValid()) return null
  const minutes = dayjs(time).diff(now(), 'minute')
  if (minutes < 0) return 'beyond'
  return `${Math.floor(minutes / DAY)}天${Math.floor(minutes % DAY / HOUR)}时${minutes % HOUR}分`
}

/** Whether a bid opening is so near that it stands out. */
export const isOpeningNear = (time: DateTime | null | undefined): boolean => dayjs(time ?? '').diff(now(), 'day') <= 5

/** Sorts what was completed last to the front. */
export function dateComparison(a: { completionTime?: DateTime | number }, b: { completionTime?: DateTime | number }): number {
  return dayjs(b.completionTime || 0).valueOf() - dayjs(a.completionTime || 0).valueOf()
}
