import days from 'chinese-days'
import dayjs from 'dayjs'
import type { Day } from '@/contract/envelope'
import type { CalendarDay } from '@/contract/platform/content'

/** The days that are off each year, by their date, lunar date or solar term. */
const offByLaw = new Map([
  ['01-01', '元旦'], ['05-01', '劳动节'], ['05-02', '劳动节'], ['10-01', '国庆节'], ['10-02', '国庆节'], ['10-03', '国庆节'],
  ['正月初一', '春节'], ['正月初二', '春节'], ['正月初三', '春节'], ['五月初五', '端午'], ['八月十五', '中秋'],
  ['清明', '清明'],
])

/** Holidays and Chinese dates for the days of these months: only for last year, this one and the next, however many are asked for. */
export function calendarDays(now: number, firstMonth: string, lastMonth: string): Record<Day, CalendarDay> {
  const year = dayjs(now).year()
  const first = later(`${firstMonth}-01`, `${year - 1}-01-01`)
  const last = earlier(`${lastMonth || '9'}-31`, `${year + 1}-12-31`)
  if (first > last) return {}
  const terms = new Map(days.getSolarTerms(first, last).map(({ date, name }) => [date, name]))
  return Object.fromEntries(days.getLunarDatesInRange(first, last).map(({ date, lunarDay, lunarMonCN, lunarDayCN }) => {
    const term = terms.get(date) ?? ''
    return [date, { ...holidayOf(date, term), term, chineseDay: lunarDay === 1 ? lunarMonCN : lunarDayCN }]
  }))
}

/** The package names a day off or a make-up day "Spring Festival,春节,4", all others by their weekday. */
function holidayOf(date: Day, term: string): Pick<CalendarDay, 'holidayName' | 'holidayType'> {
  const { name, work } = days.getDayDetail(date)
  const [, announced] = name.split(',')
  if (announced) return { holidayName: announced, holidayType: work ? 2 : 1 }
  const holidayName = isAnnounced(date.slice(0, 4)) ? undefined : holidayByLaw(date, term)
  return holidayName ? { holidayName, holidayType: 1 } : { holidayName: '' }
}

/** Whether the package knows which weekends are worked on for days off: this is announced only shortly before the year begins. */
function isAnnounced(year: string): boolean {
  return days.getDayDetail(`${year}-01-01`).name.includes(',')
}

function holidayByLaw(date: Day, term: string): string | undefined {
  const newYear = '正月初一'
  const isEve = lunarDate(dayjs(date).add(1, 'day').format('YYYY-MM-DD')) === newYear
  return offByLaw.get(date.slice(5)) ?? offByLaw.get(isEve ? newYear : lunarDate(date)) ?? offByLaw.get(term)
}

/** A leap month has none of the holidays of the month that it repeats. */
function lunarDate(date: Day): string {
  const { isLeap, lunarMonCN, lunarDayCN } = days.getLunarDate(date)
  return `${isLeap ? '闰' : ''}${lunarMonCN}${lunarDayCN}`
}

const later = (one: string, other: string) => (one > other ? one : other)
const earlier = (one: string, other: string) => (one < other ? one : other)
