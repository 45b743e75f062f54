import { until, useEventListener } from '@vueuse/core'
import { ref } from 'vue'
import { comebacks } from '@/ui/core/page'

/** What is returned brings the page on display up to date, for whoever has come back to the client. */
export function useComeback(): () => Promise<void> {
  const pressing = ref(false)
  const { classList } = document.documentElement

  useEventListener(['pointerdown', 'keydown'], () => { pressing.value = true }, { capture: true, passive: true })
  // The click comes right after it, and what that loads is veiled as ever.
  useEventListener(['pointerup', 'pointercancel', 'keyup', 'blur'], () => setTimeout(() => {
    pressing.value = false
    classList.remove('came-back')
  }))

  return async () => {
    // The first movement may be a press. What it is meant for must still be there when it ends.
    await until(pressing).toBe(false)
    classList.add('came-back')
    comebacks.value++
  }
}
