import { useEventListener, useResizeObserver } from '@vueuse/core'
import { computed, type Ref } from 'vue'

/**
 * Calls `reach` when the end of `area` is in sight of what scrolls it: because somebody scrolled down or opened
 * the place, or because there is more room than before. The returned function looks again, after the content has grown.
 */
export function useScrollEnd(area: Readonly<Ref<HTMLElement | null>>, reach: (byUser: boolean) => unknown, distance = () => 0): () => void {
  const scroller = computed(() => scrollerOf(area.value))
  let top = 0
  let height = 0

  function look(byUser = false) {
    if (!area.value || !scroller.value?.clientHeight) return
    const { scrollHeight, scrollTop, clientHeight } = scroller.value
    const below = area.value === scroller.value
      ? scrollHeight - scrollTop - clientHeight
      : area.value.getBoundingClientRect().bottom - scroller.value.getBoundingClientRect().bottom
    if (below <= distance() + 1) reach(byUser)
  }

  // Content that gets shorter scrolls by itself, but only upwards.
  useEventListener(scroller, 'scroll', () => {
    const before = top
    top = scroller.value?.scrollTop ?? 0
    if (top > before) look(true)
  }, { passive: true })
  useResizeObserver(scroller, ([{ target }]) => {
    const before = height
    height = target.clientHeight
    if (height > before) look(!before)
  })
  return () => look()
}

function scrollerOf(element: HTMLElement | null): HTMLElement | null {
  if (!element || /auto|scroll/.test(getComputedStyle(element).overflowY)) return element
  return element.parentElement ? scrollerOf(element.parentElement) : document.documentElement
}
