// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import type { ChartOption } from '@/ui/kit/chart/echarts'
import { resultRing, statisticLines, taskRing } from './charts'

/** The parts of the first ring. */
function parts(option: ChartOption | undefined) {
  const [ring] = [option?.series].flat()
  return ring?.type === 'pie' ? ring.data?.map(part => typeof part === 'object' && 'value' in part ? part.value : part) : undefined
}

it('shares out all tasks, with something for the smaller part, and draws no ring of one part', () => {
  expect(parts(taskRing({ myTaskUncompleted: 1, myTaskFinish: 7 }))).toEqual([13, 87])
  expect(parts(taskRing({ myTaskUncompleted: 1, myTaskFinish: 400 }))).toEqual([1, 99])
  expect(parts(taskRing({ myTaskUncompleted: 400, myTaskFinish: 1 }))).toEqual([99, 1])
  for (const [open, finished] of [[3, 0], [0, 5], [0, 0], []]) expect(taskRing({ myTaskUncompleted: open, myTaskFinish: finished })).toBeUndefined()
})

it('draws a silent half ring where nothing is decided, and none before the figures are there', () => {
  expect(parts(resultRing({ allProjWinProcess: 30, allProjLoseProcess: 70 }))).toEqual([30, 70])
  const undecided = resultRing({ allProjWinProcess: 0, allProjLoseProcess: 0 })
  expect(parts(undecided)).toEqual([0, 100])
  expect(undecided?.series).toMatchObject([{ silent: true, label: { show: false } }, {}])
  expect(resultRing({})).toBeUndefined()
})

it('shows days without their year, and months whole', () => {
  const points = ['2026-05-31', '2026-05'].map(dateValue => ({ dateValue, bidTenderCount: 0, bidAwardCount: 0 }))
  expect(statisticLines(points).xAxis).toMatchObject({ data: ['05-31', '2026-05'] })
})
