/*
 * Checks chineseNumber against small tables that lead from a number to its expected text, where
 * undefined says that the format can't write it, as with 21 in a circle.
 */
import { expect, it } from 'vitest'
import { chineseNumber } from './chineseNumber'

it.each([
  ['chineseCounting', { 1: '一', 10: '十', 12: '十二', 20: '二十', 105: '一百零五', 110: '一百一十', 1005: '一千零五' }],
  ['decimalEnclosedCircle', { 1: '①', 20: '⑳', 21: undefined }],
  ['ideographTraditional', { 3: '丙' }],
  ['decimal', { 3: undefined }],
])('writes a number in Word\'s format %s only if that is a Chinese format which has the number', (format, numbers) => {
  expect(Object.fromEntries(Object.keys(numbers).map(number => [number, chineseNumber(format, Number(number))]))).toEqual(numbers)
})
