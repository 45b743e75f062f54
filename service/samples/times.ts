import dayjs from 'dayjs'
import type { DateTime } from '@/contract/envelope'
import type { Service } from '../service'

/** A time of day so many days before the samples were loaded. */
export function daysAgo({ clock }: Service, days: number, hour = 9, minute = 30): DateTime {
  return dayjs(clock.now()).subtract(days, 'day').hour(hour).minute(minute).second(0).format('YYYY-MM-DD HH:mm:ss')
}

/** Does something with the clock at that time, as if it had been done then. */
export function onDay<Result>(service: Service, days: number, hour: number, work: () => Result): Result {
  service.clock.set(daysAgo(service, days, hour))
  try {
    return work()
  } finally {
    service.clock.set(undefined)
  }
}
