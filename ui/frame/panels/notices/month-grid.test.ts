/*
 * Checks the calendar grid for its extent and for the labels of its days.
 */
import { expect, it } from 'vitest'
import { monthGrid } from './month-grid'

// September 2024 begins on a Sunday, so six days precede it: 6 + 30 = 36 cells, rounded up to 42.
// February 2021 begins on a Monday and fills exactly four weeks.
it.each([
  ['2024-04', '2024-04-01', '2024-05-05', 5],
  ['2024-09', '2024-08-26', '2024-10-06', 6],
  ['2024-06', '2024-05-27', '2024-06-30', 5],
  ['2021-02', '2021-02-01', '2021-02-28', 4],
])('draws the month %s from %s to %s', (month, first, last, weeks) => {
  const grid = monthGrid(month, {})
  expect([grid[0].date, grid.at(-1)?.date, grid.length]).toEqual([first, last, weeks * 7])
  // Date counts months from 0, so the month's own number means the next one, whose day 0 is this
  // month's last.
  expect(grid.filter(day => !day.other).length).toBe(Number(new Date(Number(month.slice(0, 4)), Number(month.slice(5)), 0).getDate()))
})

it('names a day by its holiday, else its solar term, else its lunar day', () => {
  const day = { holidayName: '', term: '', chineseDay: '初一' }
  const grid = monthGrid('2024-04', {
    '2024-04-04': { ...day, holidayName: '清明节', holidayType: 1, term: '清明' },
    '2024-04-07': { ...day, holidayName: '清明节', holidayType: 2 },
    '2024-04-19': { ...day, term: '谷雨' },
    '2024-04-20': day,
  })
  // April 2024 begins on a Monday, so day n stands at index n - 1. The 21st has no entry in the
  // marks.
  expect([4, 7, 19, 20, 21].map((number) => {
    const { extra, badge, off, makeUp } = grid[number - 1]
    return [extra, badge, off, makeUp]
  })).toEqual([
    ['清明节', '休', true, false],
    ['清明节', '补', false, true],
    ['谷雨', undefined, false, false],
    ['初一', undefined, false, false],
    [undefined, undefined, false, false],
  ])
})
