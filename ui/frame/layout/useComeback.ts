import { until, useEventListener, useIdle } from '@vueuse/core'
import { ref } from 'vue'
import { away, comebacks } from '@/ui/core/page'

/** Brings the page on display up to date for who comes back to the client, and tells when that disturbs nobody. */
export function useComeback() {
  const pressing = ref(false)
  /** On its way, the hand would hit what has taken the place of its aim. */
  const { idle: resting } = useIdle(300, { events: ['mousemove', 'wheel'], listenForVisibilityChange: false })
  const { classList } = document.documentElement

  useEventListener(['pointerdown', 'keydown'], () => { pressing.value = true }, { capture: true, passive: true })
  // The click comes right after it, and what that loads is veiled as ever.
  useEventListener(['pointerup', 'pointercancel', 'keyup', 'blur'], () => setTimeout(() => {
    pressing.value = false
    classList.remove('came-back')
  }))

  return {
    /**
     * The first movement may be a press. What it is meant for must still be there when it ends. Of the last press before a
     * pause, a menu may have kept the end.
     */
    handRests: () => until(() => away.value || resting.value && !pressing.value).toBe(true),

    bringUpToDate() {
      classList.add('came-back')
      comebacks.value++
    },
  }
}
