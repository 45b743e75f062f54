/*
 * Checks the grouping, searching and reuse of download records against a clock fixed just after
 * midnight. The records are built from readable times, so the expected days hold in whatever time
 * zone the tests run.
 */
import dayjs from 'dayjs'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { DownloadRecord } from '@/contract/host'
import { groupByDay, keepUnchanged } from './day-groups'

/**
 * The division keeps the milliseconds as a fraction of a second: a time ending in .900 gives a
 * number ending in .9.
 */
const record = (time: string, fileName = `${time}.pdf`): DownloadRecord => ({
  taskId: dayjs(time).valueOf() / 1000, fileName, totalBytes: 0, bytesReceived: 0, originalUrl: '', path: '', downloadRatio: 100, isPaused: false, status: 2,
})

// At 00:00:30 a download from 23:59:59 is only 31 seconds old, yet belongs to yesterday. Counting
// elapsed hours would get that wrong.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 7, 0, 0, 30) }))
afterEach(() => void vi.useRealTimers())

it('groups downloads by day, newest first, and names the last two days', () => {
  // The two records at .800 and .900 fall into the same second and so keep their order. Sorting by
  // the fraction would put the second one first.
  const groups = groupByDay([
    record('2024-03-05 12:00:00'),
    record('2024-03-06 23:59:59.900'),
    record('2024-03-07 00:00:00.800', 'first.pdf'),
    record('2024-03-07 00:00:00.900', 'second.pdf'),
  ], '')
  expect(groups.map(({ label, task }) => [label, ...task.map(({ fileName }) => fileName)])).toEqual([
    ['今天', 'first.pdf', 'second.pdf'],
    ['昨天', '2024-03-06 23:59:59.900.pdf'],
    ['2024-03-05', '2024-03-05 12:00:00.pdf'],
  ])
  expect(groups[1].task[0].startTime).toBe('2024-03-06 23:59:59')
})

it('tells capital from small letters when it searches', () => {
  expect(groupByDay([record('2024-03-07', 'Plan.pdf')], 'plan')).toEqual([])
  expect(groupByDay([record('2024-03-07', 'Plan.pdf')], 'Plan')).toHaveLength(1)
})

it('leaves out downloads without a date', () => {
  // The first two give no number, and the third lies beyond the range of a JavaScript date.
  const odd = [undefined, 'soon', '123121231231233'].map(taskId => ({ ...record('2024-03-07'), taskId }) as unknown as DownloadRecord)
  expect(groupByDay(odd, '')).toEqual([])
})

it('keeps the records that have not changed', () => {
  const [one, other] = [record('2024-03-07 00:00:01'), record('2024-03-07 00:00:02')]
  const before = groupByDay([one, other], '')
  const [{ task }] = keepUnchanged(groupByDay([one, { ...other, downloadRatio: 50 }], ''), before)
  // The changed record is the later one and therefore comes first.
  expect(task.map(record => before[0].task.includes(record))).toEqual([false, true])
})
