import { until, useEventListener, useIdle } from '@vueuse/core'
import { ref } from 'vue'
import { away, comebacks } from '@/ui/core/page'

/** Brings the page on display up to date for a user who comes back to the client, and tells when that disturbs nobody. */
export function useComeback() {
  const pressing = ref(false)
  /** Whether the mouse rests. If the page changed while it moves, a click would hit something else than its user was aiming at. */
  const { idle: resting } = useIdle(300, { events: ['mousemove', 'wheel'], listenForVisibilityChange: false })
  const { classList } = document.documentElement

  useEventListener(['pointerdown', 'keydown'], () => { pressing.value = true }, { capture: true, passive: true })
  // The click comes right after the release. What the click loads is covered as usual, unlike what loads by itself at a return.
  useEventListener(['pointerup', 'pointercancel', 'keyup', 'blur'], () => setTimeout(() => {
    pressing.value = false
    classList.remove('came-back')
  }))

  return {
    /**
     * Resolves when the page may change: once nobody is there, or the mouse rests and nothing is being pressed, since what a
     * press is meant for must still be there when it ends. A user who is away presses nothing, even if the end of the last
     * press was never heard, since a menu had kept it to itself.
     */
    handRests: () => until(() => away.value || resting.value && !pressing.value).toBe(true),

    bringUpToDate() {
      classList.add('came-back')
      comebacks.value++
    },
  }
}
