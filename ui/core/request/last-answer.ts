import dayjs from 'dayjs'
import { computed, ref } from 'vue'

/** When the service last did what it was asked for, in milliseconds. After a refusal nothing loads anew: it may have ended the sign-in. */
export const answeredAt = ref(Date.now())

const dayAfter = (milliseconds: number) => computed(() => dayjs(answeredAt.value - milliseconds).format('YYYY-MM-DD'))

/**
 * What is asked for with today's date loads again when this changes: a laptop that wakes in the morning knows the day before
 * it has a network.
 */
export const answeredDay = dayAfter(0)

/** The same for what the service counts from today by itself: its clock may be somewhat behind. */
export const countedDay = dayAfter(5 * 60_000)
