import dayjs from 'dayjs'
import type { CalendarDay } from '@/contract/platform/content'

export interface GridDay {
  date: string
  number: number
  /** Outside the month on display. */
  other: boolean
  /** Holiday, solar term or lunar day. */
  extra?: string
  off: boolean
  makeUp: boolean
  isTerm: boolean
  badge?: '休' | '补'
}

/** Whole weeks from Monday to Sunday that hold the month, "YYYY-MM". */
export function monthGrid(month: string, marks: Record<string, CalendarDay | undefined>): GridDay[] {
  const first = dayjs(`${month}-01`)
  const before = (first.day() + 6) % 7
  const length = Math.ceil((before + first.daysInMonth()) / 7) * 7
  return Array.from({ length }, (_, place) => {
    const day = first.add(place - before, 'day')
    const date = day.format('YYYY-MM-DD')
    const { holidayName, holidayType, term, chineseDay } = marks[date] ?? {}
    const off = Boolean(holidayName) && holidayType === 1
    const makeUp = Boolean(holidayName) && holidayType !== 1
    return {
      date, number: day.date(), other: !date.startsWith(month), extra: holidayName || term || chineseDay,
      off, makeUp, isTerm: Boolean(term), badge: off ? '休' : makeUp ? '补' : undefined,
    }
  })
}
