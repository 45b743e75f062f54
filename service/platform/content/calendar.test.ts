/*
 * Checks `calendarDays` for a year whose holidays it must work out from lunar dates and solar
 * terms, and for one whose days off the package knows.
 */
import { expect, it } from 'vitest'
import { calendarDays } from './calendar'

/**
 * With June of the same year as the present, all twelve months lie within the range that
 * `calendarDays` answers for.
 */
const holidays = (year: number) => Object.entries(calendarDays(Date.parse(`${year}-06-01`), `${year}-01`, `${year}-12`)).filter(([, { holidayName }]) => holidayName)

it('knows a year\'s days off by law before its exchanged weekends are announced', () => {
  // This year has a second fifth month as its leap month, without 端午.
  expect(holidays(2047).map(([date, { holidayName, holidayType }]) => [date.slice(5), holidayName, holidayType].join(' '))).toEqual([
    '01-01 元旦 1', '01-25 春节 1', '01-26 春节 1', '01-27 春节 1', '01-28 春节 1', '04-05 清明 1', '05-01 劳动节 1', '05-02 劳动节 1',
    '05-29 端午 1', '10-01 国庆节 1', '10-02 国庆节 1', '10-03 国庆节 1', '10-04 中秋 1',
  ])
})

it('shows the days off and the exchanged weekends of a year as they were announced', () => {
  const types = holidays(2026).map(([, { holidayType }]) => holidayType)
  expect([1, 2].map(type => types.filter(each => each === type).length)).toEqual([33, 6])
})
