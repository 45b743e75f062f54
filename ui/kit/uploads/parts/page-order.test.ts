/*
 * Hands lists of names to `inPageOrder` in the orders of `byWindows` and in `own`. Names whose
 * numbers give an order must come back sorted from the former but untouched from the latter; the
 * other names must come back untouched from all of them.
 */
import { expect, it } from 'vitest'
import { inPageOrder } from './page-order'

/** Orders in which Windows hands over files picked from a sorted list, and one that only the user can have made. */
const byWindows = [[0, 1, 2, 3], [3, 0, 1, 2], [2, 3, 0, 1], [2, 0, 1, 3]]
/**
 * Two swapped pairs: neither a rotation of the sorted list nor that list with one item moved to
 * its front, as those of `byWindows` are.
 */
const own = [1, 0, 3, 2]

const ordered = (names: string[]) => inPageOrder(names.map(name => new File([], name))).map(file => file.name)

it.each([
  [['2.jpg', '9.jpg', '10.jpg', '100.jpg']],
  [['第1页.jpg', '第2页.PNG', '第10页.jpeg', '第11页.jpg']],
  [['第１页.jpg', '第２页.jpg', '第１０页.jpg', '第11页.jpg']],
  [['扫描_001.jpg', '扫描_002.jpg', '扫描_012.jpg', '扫描_100.jpg']],
  [['2 资质证书.docx', '3 财务状况.doc', '10 投标函.docx', '11 承诺书.docx']],
  [['1.2 授权书.docx', '1.10 资质证书.docx', '2.1 承诺书.docx', '10.1 财务状况.docx']],
  [['扫描_20261226.jpg', '扫描_20261226 (2).jpg', '扫描_20261226 (3).jpg', '扫描_20261226 (10).jpg']],
  [['扫描件.jpg', '扫描件（2）.jpg', '扫描件（3）.jpg', '扫描件（10）.jpg']],
  [['2026-12-26 09.05.jpg', '2026-12-26 09.30.jpg', '2026-12-26 10.01.jpg', '2027-01-02 08.00.jpg']],
  [['IMG_20261226101530123.jpg', 'IMG_20261226101530124.jpg', 'IMG_20261226101530125.jpg', 'IMG_20261226101531001.jpg']],
])('puts %j in the order of their numbers, unless the user has made an order of their own', (names) => {
  const [picked, ...handedOver] = [own, ...byWindows].map(order => order.map(at => names[at]!))
  expect(handedOver.map(ordered)).toEqual(handedOver.map(() => names))
  expect(ordered(picked!)).toEqual(picked)
})

it.each([
  [['第一章.docx', '第二章.docx', '第三章.docx', '第四章.docx']],
  [['身份证正面.jpg', '身份证反面.jpg']],
  [['身份证1反面.jpg', '身份证1正面.jpg', '身份证2反面.jpg', '身份证2正面.jpg']],
  [['1.jpg', '2.jpg', '3.jpg', '封面.jpg']],
  [['授权书 1.docx', '投标函 2.docx', '资质证书 3.docx', '承诺书 4.docx']],
])('leaves %j in the order that they come in', (names) => {
  // A list of two names has nothing at places 2 and 3; `flatMap` drops these, so that [2, 0, 1, 3]
  // becomes [0, 1] and `own` becomes [1, 0].
  const selections = [own, ...byWindows].map(order => order.flatMap(at => names[at] ?? []))
  expect(selections.map(ordered)).toEqual(selections)
})
