import dayjs from 'dayjs'
import { now } from '@/ui/core/now'

/** Days from which on an expiry is near. */
const NEAR = 30

/** How a paper that runs out then stands today; without a day it doesn't run out. One that can't be read is no good either. */
export function expiryOf(day?: string): 'far' | 'near' | 'past' {
  if (!day) return 'far'
  const left = dayjs(day).diff(now(), 'day')
  if (left > NEAR) return 'far'
  return left > 0 ? 'near' : 'past'
}
