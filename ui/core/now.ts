import { useInterval } from '@vueuse/core'
import dayjs, { type Dayjs } from 'dayjs'

const seconds = useInterval(1000)

/**
 * The present time for what is on display, which moves on with it. Read it in a `computed` that gives a text or a number:
 * only what has changed is then drawn again. A question to the service reads the clock itself, when it is asked.
 */
export function now(): Dayjs {
  void seconds.value
  return dayjs()
}
