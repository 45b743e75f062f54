import { useEventListener } from '@vueuse/core'
import { computed, ref, type Ref } from 'vue'

/** How many pixels one has to scroll down before a button back to the top shows. */
const FAR = 500
const STEP = 60

/** Follows how far a block is scrolled. With `manual` it begins only when `startListen` is called. */
export function useScrollTop(block: Readonly<Ref<HTMLElement | null | undefined>>, manual = false, far?: () => number | undefined) {
  const scrollTop = ref<number>()
  const visiable = computed(() => (scrollTop.value ?? 0) > (far?.() ?? FAR))

  const listening = ref(!manual)
  useEventListener(() => listening.value ? block.value : null, 'scroll', () => {
    scrollTop.value = block.value?.scrollTop
  }, { passive: true })

  function startListen() {
    listening.value = true
  }

  /** Scrolls to the top: in small steps, or without `ani` at once. */
  function handleScrollTop(ani: unknown = true) {
    requestAnimationFrame(() => {
      if (!block.value) return
      const { scrollTop } = block.value
      block.value.scrollTop = ani ? scrollTop - STEP : 0
      if (ani && scrollTop > 0) handleScrollTop()
    })
  }

  return { scrollTop, visiable, handleScrollTop, startListen }
}
