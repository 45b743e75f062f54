// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import type { ChartOption } from '@/ui/kit/chart/echarts'
import { resultRing, statisticLines, taskRing } from './charts'

/** The values of the first ring's parts. */
function parts(option: ChartOption | undefined) {
  // `series` may be a single object or an array; wrapping and flattening gives the first ring in
  // both cases, and undefined without an option.
  const [ring] = [option?.series].flat()
  return ring?.type === 'pie' ? ring.data?.map(part => typeof part === 'object' && 'value' in part ? part.value : part) : undefined
}

it('shows the shares of open and finished tasks, at least one percent each, and no ring if all are of one kind', () => {
  // 1 of 8 is 12.5 %, rounded up to 13; the other part is 100 − 13 = 87.
  expect(parts(taskRing({ myTaskUncompleted: 1, myTaskFinish: 7 }))).toEqual([13, 87])
  // 1 of 401 would round to 0 % and is raised to 1; in the next case, 99.75 % would round to 100
  // and is lowered to 99.
  expect(parts(taskRing({ myTaskUncompleted: 1, myTaskFinish: 400 }))).toEqual([1, 99])
  expect(parts(taskRing({ myTaskUncompleted: 400, myTaskFinish: 1 }))).toEqual([99, 1])
  // The empty pair leaves both counts undefined, as before the figures have loaded.
  for (const [open, finished] of [[3, 0], [0, 5], [0, 0], []]) expect(taskRing({ myTaskUncompleted: open, myTaskFinish: finished })).toBeUndefined()
})

it('draws a half ring without labels while no bid is decided, and none until the figures have loaded', () => {
  expect(parts(resultRing({ allProjWinProcess: 30, allProjLoseProcess: 70 }))).toEqual([30, 70])
  const undecided = resultRing({ allProjWinProcess: 0, allProjLoseProcess: 0 })
  expect(parts(undecided)).toEqual([0, 100])
  // `toMatchObject` compares the lengths of arrays, so the empty object has to stand for the disc
  // in the middle.
  expect(undecided?.series).toMatchObject([{ silent: true, label: { show: false } }, {}])
  expect(resultRing({})).toBeUndefined()
})

it('labels days without their year, and months with it', () => {
  const points = ['2026-05-31', '2026-05'].map(dateValue => ({ dateValue, bidTenderCount: 0, bidAwardCount: 0 }))
  expect(statisticLines(points).xAxis).toMatchObject({ data: ['05-31', '2026-05'] })
})
