/*
 * Runs tables of written amounts through `readAmount` and `amountFault`: the first fixes which
 * texts become a number in the field's unit, the second which message, if any, a value gets.
 */
import { expect, it } from 'vitest'
import { amountFault, readAmount } from './amounts'

// Units are compared, never converted: "500万" in 万元 reads as 500, but "5000元" in 万 gives
// undefined. "¥5000" fails in 万元 as well, since the sign counts as 元 where no unit follows the
// number.
it.each<[text: string, unit: string | undefined, read: number | undefined]>([
  ['12,000.00', '元', 12_000], ['¥1,234.50', '元', 1234.5], ['￥-1，234.50', '元', -1234.5], ['-¥ 5', undefined, -5], ['−5', '元', -5],
  ['5000元', '元', 5000], ['500 万元', '万元', 500], ['１２００．５', '元', 1200.5], ['12。5', '元', 12.5], ['。5', '元', 0.5], ['12.5％', '%', 12.5], ['1.2E-07', '元', 1.2e-7], ['.5', '元', 0.5],
  ['12000㎡', '平方米', 12_000], ['12,000 m²', '平方米', 12_000], ['500平米', '平方米', 500], ['5km²', '平方米', undefined], ['5m2', undefined, undefined],
  ['500万', '万元', 500], ['500万元', '万', 500], ['1亿', '万', undefined], ['5000元', '万', undefined], ['5000元', '万元', undefined], ['¥5000', '万元', undefined], ['500万元', '元', undefined], ['5元', undefined, undefined],
  ['1,2', '元', undefined], ['1.234,567', '元', undefined], ['8000 9000', '元', undefined], ['8000-9000', '元', undefined], ['约5000', '元', undefined],
  ['元', '元', undefined], ['-', '元', undefined], ['', '元', undefined], ['0x10', '元', undefined], ['1e999', '元', undefined],
  // As a narrow column of a spreadsheet shows 1234567890.12.
  ['1.23457E+09', '元', undefined], ['１．２３Ｅ＋０９', '元', undefined],
])('reads %s in %s: %s', (text, unit, read) => {
  expect(readAmount(text, unit)).toBe(read)
})

// Only text is judged, so the number 12 passes whatever it is. Without `min` the bound is
// -Infinity and "-5" passes; with 0 it is refused, while "0" itself is allowed.
it.each<[value: unknown, unit: string | undefined, fault: string | undefined, min?: number]>([
  [12, '元', undefined], ['', '元', undefined], [undefined, '元', undefined], ['300.00', '元', undefined],
  ['500万元', '元', '请输入正确的数字，单位为元'], ['很多', undefined, '请输入正确的数字'],
  ['-5', '元', undefined], ['-5', '元', '不能小于0', 0], ['0', '元', undefined, 0],
])('checks the amount %j in %s, with the message: %s', (value, unit, fault, min) => {
  expect(amountFault(value, unit, min)).toBe(fault)
})
