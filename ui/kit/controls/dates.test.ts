import { expect, it } from 'vitest'
import { dateFault, readDate, type DateType } from './dates'

it.each<[text: string, type: DateType, read: string | undefined]>([
  ['2025/3/1', 'date', '2025-03-01'], ['20250301', 'date', '2025-03-01'], ['2025年3月1日', 'date', '2025-03-01'], ['2025-03-01 09:30:00', 'date', '2025-03-01'],
  ['2020-13-40', 'date', undefined], ['2025-02-29', 'date', undefined], ['2025-12', 'date', undefined], ['明天', 'date', undefined],
  ['2025-03-01', 'datetime', '2025-03-01 00:00:00'], ['2025-03-01 9:30', 'datetime', '2025-03-01 09:30:00'],
  ['202512', 'month', '2025-12'], ['2025', 'year', '2025'], ['9:05', 'time', '09:05:00'], ['24:00', 'time', undefined],
])('reads %s as %s: %s', (text, type, read) => {
  expect(readDate(text, type)).toBe(read)
})

it.each<[value: unknown, type: string, fault: string | undefined]>([
  [null, 'date', undefined], ['2020-13-40', 'date', '请输入正确的日期'], ['2020-13-40', 'input', undefined],
  [['2025-03-01', ''], 'daterange', undefined], [['', null], 'daterange', undefined], [['', '25:00'], 'timerange', '请输入正确的时间'],
  [['2025-03-01', '2025-03-01'], 'datetimerange', undefined], [['2025-03-02', '2025-03-01'], 'datetotimerange', '开始时间不能晚于结束时间'],
])('%j as %s: %s', (value, type, fault) => {
  expect(dateFault(value, type)).toBe(fault)
})
