import dayjs from 'dayjs'
import { ref } from 'vue'

const today = () => dayjs().format('YYYY-MM-DD')

/**
 * The day of the service's last answer. What counts from today loads again when it changes: a laptop that wakes in the
 * morning knows the day before it has a network.
 */
export const answeredDay = ref(today())

export function noteAnswer(): void {
  answeredDay.value = today()
}
