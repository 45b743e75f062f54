import { readonly, ref, watch } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { succeeded } from '@/ui/core/request/request'

/**
 * A dialog that sends what was chosen in it, and closes when that is done. If the user cancels meanwhile and
 * opens it for another record, it stays open for that one, whatever becomes of the first.
 */
export function useSendingDialog<Question extends unknown[]>(request: (...question: Question) => Promise<ResponseEnvelope>) {
  const visible = ref(false)
  const sending = ref(false)
  let opening = 0
  watch(visible, () => {
    opening++
    sending.value = false
  }, { flush: 'sync' })

  /** Tells whether it was done. A second click does nothing while the first one's answer is awaited. */
  async function send(...question: Question): Promise<boolean> {
    if (sending.value) return false
    const mine = opening
    sending.value = true
    // The request layer tells the user of a failure.
    const done = await request(...question).then(succeeded).catch(() => false)
    if (mine !== opening) return done
    sending.value = false
    if (done) visible.value = false
    return done
  }

  return { visible, sending: readonly(sending), send }
}
