import dayjs from 'dayjs'

const DATE_TIME = 'YYYY-MM-DD HH:mm:ss'

/** The service's time. Tests and the sample data set it; it then goes on running from there. */
export class Clock {
  private offset = 0

  now(): number {
    return Date.now() + this.offset
  }

  /** Local date-time, the form in which all times travel. `later` in milliseconds. */
  text(later = 0): string {
    return formatTime(this.now() + later)
  }

  today(): string {
    return this.text().slice(0, 10)
  }

  set(time: number | string | undefined): void {
    this.offset = time === undefined ? 0 : dayjs(time).valueOf() - Date.now()
  }
}

export function formatTime(time: number): string {
  return dayjs(time).format(DATE_TIME)
}
