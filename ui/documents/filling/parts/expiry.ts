import dayjs from 'dayjs'
import { now } from '@/ui/core/now'

/** With this many days left or fewer, an expiry is near. */
const NEAR = 30

/** How near the day is on which a certificate expires. Without a day it never does; a day that can't be read counts as past. */
export function expiryOf(day?: string): 'far' | 'near' | 'past' {
  if (!day) return 'far'
  const left = dayjs(day).diff(now(), 'day')
  if (left > NEAR) return 'far'
  return left > 0 ? 'near' : 'past'
}
