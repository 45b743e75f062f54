import { useInterval } from '@vueuse/core'
import dayjs, { type Dayjs } from 'dayjs'

const seconds = useInterval(1000)

/**
 * The present time for what is on display and has to keep up with it. Read it in a `computed` that gives a text or a number:
 * only what has changed is then drawn again. A request to the service reads the clock itself, as it is sent.
 */
export function now(): Dayjs {
  void seconds.value
  return dayjs()
}
