import { useEventListener, useResizeObserver } from '@vueuse/core'
import { shallowRef, watch, type Ref } from 'vue'
import { usePage } from '@/ui/core/page'
import { useDebounce } from '@/ui/core/utils/useDebounce'

/**
 * Calls `reach` when the end of `area` is in sight of what scrolls it: because somebody scrolled down or opened
 * what `area` stands in, or because that got more room. The returned function looks again, after the content has grown.
 */
export function useScrollEnd(area: Readonly<Ref<HTMLElement | null>>, reach: (byUser: boolean) => unknown, distance = () => 0): () => void {
  const { shown } = usePage()
  const scroller = shallowRef<HTMLElement | null>(null)
  let top = 0
  let height = 0

  // Looked up at each return: behind another tab the page is out of the document, where one can't tell which element scrolls, and it loses how far that was scrolled.
  watch([area, shown], () => {
    if (!shown.value) return
    scroller.value = scrollerOf(area.value)
    top = 0
  }, { flush: 'post' })

  function look(byUser = false) {
    if (!area.value || !scroller.value?.clientHeight) return
    const { scrollHeight, scrollTop, clientHeight } = scroller.value
    const below = area.value === scroller.value
      ? scrollHeight - scrollTop - clientHeight
      : area.value.getBoundingClientRect().bottom - scroller.value.getBoundingClientRect().bottom
    if (below <= distance() + 1) reach(byUser)
  }

  // Only scrolling down is surely the user's doing: when content gets shorter, it scrolls up by itself.
  useEventListener(scroller, 'scroll', () => {
    const before = top
    top = scroller.value?.scrollTop ?? 0
    if (top > before) look(true)
  }, { passive: true })
  // At the very end nothing scrolls any more, so turning the wheel counts, too. One turn of it is many events.
  const { run: turn } = useDebounce(() => look(true), 200, { leading: true, trailing: false })
  useEventListener(scroller, 'wheel', ({ deltaY }) => { if (deltaY > 0) turn() }, { passive: true })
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
