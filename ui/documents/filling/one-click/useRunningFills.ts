import { createGlobalState } from '@vueuse/core'
import { ref } from 'vue'
import type { Id } from '@/contract/envelope'

/** The bids whose documents the service is filling. It goes on after the dialog is closed, and would overwrite what is typed meanwhile. */
export const useRunningFills = createGlobalState(() => {
  const bids = ref<string[]>([])

  const isFilling = (instId: Id) => bids.value.includes(String(instId))

  async function whileFilling<Answer>(instId: Id, fill: Promise<Answer>): Promise<Answer> {
    bids.value.push(String(instId))
    try {
      return await fill
    } finally {
      bids.value.splice(bids.value.indexOf(String(instId)), 1)
    }
  }

  return { isFilling, whileFilling }
})
