import { computed, ref, watch, type ComputedRef, type Ref } from 'vue'
import { useScrollEnd } from './useScrollEnd'

const STEP = 100

/** What to draw in `area` of a list that came in one piece: a hundred rows, and more as one scrolls. */
export function useLongList<Row>(area: Readonly<Ref<HTMLElement | null>>, rows: () => readonly Row[]): ComputedRef<readonly Row[]> {
  const room = ref(STEP)
  const drawn = computed(() => rows().slice(0, room.value))

  const look = useScrollEnd(area, () => { if (drawn.value.length < rows().length) room.value += STEP }, () => 600)
  watch(() => drawn.value.length, look, { flush: 'post' })
  return drawn
}
