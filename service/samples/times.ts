import dayjs, { type Dayjs } from 'dayjs'
import { times } from 'lodash-es'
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

const isWorkday = (day: Dayjs) => day.day() % 6 !== 0

/** The nearest workday from there: ahead for what is to come, back for what has been. */
export function onWorkday(day: Dayjs, now: Dayjs): Dayjs {
  return isWorkday(day) ? day : onWorkday(day.add(day.isBefore(now) ? -1 : 1, 'day'), now)
}

/** A moment of the past, moved into office hours. Moments keep their order, and none comes to lie ahead. */
export function inOfficeHours(at: Dayjs, now: Dayjs): Dayjs {
  const opening = (day: Dayjs) => day.startOf('day').hour(9)
  let [day, next] = [at.startOf('day'), at.startOf('day').add(1, 'day')]
  while (!isWorkday(day) || opening(day).isAfter(now)) day = day.subtract(1, 'day')
  while (!isWorkday(next)) next = next.add(1, 'day')
  const end = opening(next).isAfter(now) ? now : next
  const evening = Math.min(opening(day).add(8.5, 'hour').valueOf(), now.valueOf())
  return opening(day).add((evening - opening(day).valueOf()) * at.diff(day) / end.diff(day), 'millisecond')
}

/** Half hours of the next 24 hours at which bids may open: on a workday, if there is one. */
export function nextOpenings(now: Dayjs): Dayjs[] {
  const hours = times(46, index => now.startOf('hour').add(60 + index * 30, 'minute')).filter(at => at.hour() >= 9 && at.hour() < 17)
  const workdays = hours.filter(isWorkday)
  return workdays.length ? workdays : hours
}
