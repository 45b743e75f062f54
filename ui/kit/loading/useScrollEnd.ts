import { useEventListener, useMutationObserver, useThrottleFn } from '@vueuse/core'
import { computed, toValue, watch, type MaybeRefOrGetter, type Ref } from 'vue'

interface Options {
  /** How many pixels before the end counts as the end. */
  distance?: number
  throttle?: number
  disabled?: MaybeRefOrGetter<boolean>
}

/**
 * Asks for the next page whenever the end of `area` comes into sight of what scrolls it, and by itself while
 * the content doesn't fill that place. Whether a page is under way is for `load` to know.
 */
export function useScrollEnd(area: Readonly<Ref<HTMLElement | null>>, load: () => unknown, { distance = 0, throttle = 200, disabled = false }: Options = {}): void {
  const scroller = computed(() => scrollerOf(area.value))

  const check = useThrottleFn(() => {
    if (toValue(disabled) || !area.value || !scroller.value?.clientHeight) return
    const { scrollHeight, scrollTop, clientHeight } = scroller.value
    const below = area.value === scroller.value
      ? scrollHeight - scrollTop - clientHeight
      : area.value.getBoundingClientRect().bottom - scroller.value.getBoundingClientRect().bottom
    if (below <= distance + 1) load()
  }, throttle, true)

  useEventListener(scroller, 'scroll', check, { passive: true })
  useEventListener(window, 'resize', check)
  useMutationObserver(area, check, { childList: true, subtree: true })
  watch([scroller, () => toValue(disabled)], check, { flush: 'post', immediate: true })
}

function scrollerOf(element: HTMLElement | null): HTMLElement | null {
  if (!element || /auto|scroll/.test(getComputedStyle(element).overflowY)) return element
  return element.parentElement ? scrollerOf(element.parentElement) : document.documentElement
}
