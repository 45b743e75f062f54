import { reactive, ref, shallowRef } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { dataOf } from '@/ui/core/request/request'
import { useLatest } from './useLatest'

/** What the newest question brought. A failed one leaves what was there. */
export function useAnswer<Question extends unknown[], Data>(ask: (...question: Question) => Promise<ResponseEnvelope<Data>>) {
  const latest = useLatest()
  const data = shallowRef<Data>()
  const loading = ref(false)

  /** Tells whether this question was answered, and no newer one asked meanwhile. */
  async function load(...question: Question): Promise<boolean> {
    loading.value = true
    try {
      const reply = await latest(ask(...question))
      if (!reply) return false
      loading.value = false
      data.value = dataOf(reply)
      return true
    } catch {
      // The request layer has told the user.
      loading.value = false
      return false
    }
  }

  return reactive({ data, loading, load })
}
