import { useEventListener, useResizeObserver } from '@vueuse/core'
import { ref, type Ref } from 'vue'

/** A press that ends this many pixels from where it began was a drag. */
const SLACK = 4

/** Lets a strip that is wider than its place be dragged; `overflows` says whether it is. */
export function useDragScroll(strip: Readonly<Ref<HTMLElement | null>>) {
  const overflows = ref(false)
  useResizeObserver(strip, ([{ target }]) => {
    overflows.value = target.scrollWidth > target.clientWidth
  })

  let grip: { x: number, left: number } | undefined
  let dragged = false

  useEventListener(strip, 'pointerdown', ({ clientX }) => {
    grip = { x: clientX, left: strip.value?.scrollLeft ?? 0 }
    dragged = false
  })
  useEventListener(window, 'pointermove', ({ clientX }) => {
    if (!grip || !strip.value) return
    dragged ||= Math.abs(clientX - grip.x) > SLACK
    strip.value.scrollLeft = grip.left + grip.x - clientX
  })
  useEventListener(window, 'pointerup', () => {
    grip = undefined
  })
  useEventListener(strip, 'click', (event) => {
    // The keyboard clicks too, without a pointer that could have dragged.
    if (dragged && event.detail) event.stopPropagation()
    dragged = false
  }, { capture: true })

  return overflows
}
