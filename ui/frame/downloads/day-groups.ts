import dayjs from 'dayjs'
import type { DownloadRecord } from '@/contract/host'

export interface DayGroup {
  date: string
  label: string
  task: (DownloadRecord & { startTime: string })[]
}

/** Newest day first, newest download first; what started in the same second stays in the host's order. */
export function groupByDay(records: DownloadRecord[], word: string): DayGroup[] {
  const groups: DayGroup[] = []
  const found = records
    .filter(({ fileName }) => fileName.includes(word))
    .map(record => ({ ...record, second: Math.trunc(record.taskId) }))
    .sort((one, other) => other.second - one.second)
  for (const { second, ...record } of found) {
    const startTime = dayjs.unix(second).format('YYYY-MM-DD HH:mm:ss')
    const date = startTime.slice(0, 10)
    if (groups.at(-1)?.date !== date) groups.push({ date, label: labelOf(date), task: [] })
    groups.at(-1)?.task.push({ ...record, startTime })
  }
  return groups
}

function labelOf(date: string): string {
  switch (dayjs(date).diff(dayjs(), 'day')) {
    case 0: return '今天'
    case -1: return '昨天'
    default: return date
  }
}
