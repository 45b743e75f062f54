import dayjs from 'dayjs'
import { computed, ref } from 'vue'

/** When the service last did what it was asked for, in milliseconds. Refusals don't count: one may have ended the sign-in, and then nothing is to load anew. */
export const answeredAt = ref(Date.now())

const dayAfter = (milliseconds: number) => computed(() => dayjs(answeredAt.value - milliseconds).format('YYYY-MM-DD'))

/**
 * The date of the last answer. What is asked for with today's date loads again when this changes, not when the clock does:
 * a laptop that wakes in the morning has the new date before it has a network.
 */
export const answeredDay = dayAfter(0)

/** Like `answeredDay`, for what the service itself counts from today. It changes five minutes later, since the service's clock may be behind. */
export const countedDay = dayAfter(5 * 60_000)
