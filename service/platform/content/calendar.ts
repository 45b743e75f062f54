import days from 'chinese-days'
import dayjs from 'dayjs'
import type { Day } from '@/contract/envelope'
import type { CalendarDay } from '@/contract/platform/content'

/**
 * What is special about the days of these months. Days off are announced a year ahead, so it knows the years
 * around now, however many the calendar asks for.
 */
export function calendarDays(now: number, firstMonth: string, lastMonth: string): Record<Day, CalendarDay> {
  const year = dayjs(now).year()
  const first = later(`${firstMonth}-01`, `${year - 1}-01-01`)
  const last = earlier(`${lastMonth || '9'}-31`, `${year + 1}-12-31`)
  if (first > last) return {}
  const terms = new Map(days.getSolarTerms(first, last).map(({ date, name }) => [date, name]))
  return Object.fromEntries(days.getLunarDatesInRange(first, last).map(({ date, lunarDay, lunarMonCN, lunarDayCN }) =>
    [date, { ...holidayOf(date), term: terms.get(date) ?? '', chineseDay: lunarDay === 1 ? lunarMonCN : lunarDayCN }]))
}

/** The package names a day off or a make-up day "Spring Festival,春节,4", all others by their weekday. */
function holidayOf(date: Day): Pick<CalendarDay, 'holidayName' | 'holidayType'> {
  const { name, work } = days.getDayDetail(date)
  const [, holidayName] = name.split(',')
  return holidayName ? { holidayName, holidayType: work ? 2 : 1 } : { holidayName: '' }
}

const later = (one: string, other: string) => (one > other ? one : other)
const earlier = (one: string, other: string) => (one < other ? one : other)
