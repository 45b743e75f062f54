import dayjs from 'dayjs'
import { computed, ref } from 'vue'

/** When the service last answered, in milliseconds. */
export const answeredAt = ref(Date.now())

/**
 * What counts from today loads again when this changes: a laptop that wakes in the morning knows the day before it has a
 * network.
 */
export const answeredDay = computed(() => dayjs(answeredAt.value).format('YYYY-MM-DD'))
