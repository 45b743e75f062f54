import dayjs from 'dayjs'
import { isEqual } from 'lodash-es'
import type { DownloadRecord } from '@/contract/host'

export interface DayGroup {
  date: string
  label: string
  task: (DownloadRecord & { startTime: string })[]
}

/**
 * Newest day first, newest download first; what started in the same second stays in the host's order. A record
 * without a time is left out.
 */
export function groupByDay(records: DownloadRecord[], word: string): DayGroup[] {
  const groups: DayGroup[] = []
  const found = records
    .map(record => ({ ...record, second: Math.trunc(record.taskId) }))
    .filter(({ fileName, second }) => fileName?.includes(word) && dayjs.unix(second).isValid())
    .sort((one, other) => other.second - one.second)
  for (const { second, ...record } of found) {
    const startTime = dayjs.unix(second).format('YYYY-MM-DD HH:mm:ss')
    const date = startTime.slice(0, 10)
    if (groups.at(-1)?.date !== date) groups.push({ date, label: labelOf(date), task: [] })
    groups.at(-1)?.task.push({ ...record, startTime })
  }
  return groups
}

/** Keeps the former object of each record that hasn't changed, so that its row isn't drawn again. */
export function keepUnchanged(groups: DayGroup[], before: DayGroup[] = []): DayGroup[] {
  const known = new Map(before.flatMap(({ task }) => task).map(record => [record.taskId, record]))
  return groups.map(group => ({
    ...group,
    task: group.task.map((record) => {
      const same = known.get(record.taskId)
      return same && isEqual(same, record) ? same : record
    }),
  }))
}

function labelOf(date: string): string {
  switch (dayjs(date).diff(dayjs(), 'day')) {
    case 0: return '今天'
    case -1: return '昨天'
    default: return date
  }
}
