/*
 * Runs tables of written dates through `readDate` and `dateFault`: the first fixes the stored form
 * that each type of field gets from a text, the second the message for single values and ranges.
 */
import { expect, it } from 'vitest'
import { dateFault, readDate, type DateType } from './dates'

// "下午2:30" becomes 14:30 by adding 12, but "下午14∶00" stays 14:00, as the hour is already past 12.
// "2025-02-29" matches the pattern and is refused only because dayjs rolls it over to 2025-03-01,
// which no longer equals the text. A missing time reads as 00:00:00.
it.each<[text: string, type: DateType, read: string | undefined]>([
  ['2025/3/1', 'date', '2025-03-01'], ['2025。3。1', 'date', '2025-03-01'], ['20250301', 'date', '2025-03-01'], ['2025年3月1日', 'date', '2025-03-01'], ['2025-03-01 09:30:00', 'date', '2025-03-01'],
  ['2020-13-40', 'date', undefined], ['2025-02-29', 'date', undefined], ['2025-12', 'date', undefined], ['明天', 'date', undefined],
  ['2025-03-01', 'datetime', '2025-03-01 00:00:00'], ['2025-03-01 9:30', 'datetime', '2025-03-01 09:30:00'],
  ['202512', 'month', '2025-12'], ['2025', 'year', '2025'], ['9:05', 'time', '09:05:00'], ['下午2:30', 'timeminute', '14:30'], ['24:00', 'time', undefined],
  // As notices write it.
  ['2027年1月15日下午2时30分', 'datetime', '2027-01-15 14:30:00'], ['2027年1月15日14时30分（北京时间）', 'datetime', '2027-01-15 14:30:00'],
  ['２０２７年 1 月 15 日（星期五）上午 9：30', 'datetime', '2027-01-15 09:30:00'], ['2027.1.15 下午14∶00', 'datetime', '2027-01-15 14:00:00'],
  ['2027年1月15日上午9点整', 'datetime', '2027-01-15 09:00:00'], ['2027-1-15 上午12:00', 'datetime', '2027-01-15 12:00:00'],
  // As other programs hand it over.
  ['\u202A2027–1–15\u202C', 'date', '2027-01-15'],
  // As services write it.
  ['2023-05-01 00:00:00', 'date', '2023-05-01'], ['2023-05-01T09:30:00.000', 'datetime', '2023-05-01 09:30:00'], ['2024年度', 'year', '2024'],
  // No date, or more than one.
  ['227-1-14', 'date', undefined], ['20270', 'year', undefined], ['2027-1-15:30', 'datetime', undefined], ['2027-1-15 14', 'datetime', undefined],
  ['9:30-11:00', 'time', undefined], ['2027-1-14至2027-1-15', 'date', undefined], ['2027-1-15 上午14:00', 'datetime', undefined],
  ['2027-1-15 晚上8:00', 'datetime', undefined], ['2027-1-15（下午）2:30', 'datetime', undefined], ['公告后5日', 'date', undefined],
  ['8:00（晚上）', 'time', undefined], ['8:00 (P.M.)', 'time', undefined],
])('reads %s as %s: %s', (text, type, read) => {
  expect(readDate(text, type)).toBe(read)
})

// An empty end of a range is no fault, but the other end is still checked: "25:00" alone brings
// the message. One day at both ends of a "datetimerange" is in order, since the start reads as
// 00:00:00 and the end as 23:59:59. A type that isn't a date, such as "input", is not checked at
// all.
it.each<[value: unknown, type: string, fault: string | undefined]>([
  [null, 'date', undefined], ['2020-13-40', 'date', '请输入正确的日期'], ['2020-13-40', 'input', undefined],
  [['2025-03-01', ''], 'daterange', undefined], [['', null], 'daterange', undefined], [['', '25:00'], 'timerange', '请输入正确的时间'],
  [['2025-03-01', '2025-03-01'], 'datetimerange', undefined], [['2025-03-02', '2025-03-01'], 'datetotimerange', '开始时间不能晚于结束时间'],
])('checks %j as %s, with the message: %s', (value, type, fault) => {
  expect(dateFault(value, type)).toBe(fault)
})
