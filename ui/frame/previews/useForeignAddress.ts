import { ref, watch } from 'vue'
import type { LocationQueryValue } from 'vue-router'
import { usePage } from '@/ui/core/page'
import { useRouter } from '@/ui/core/router/router'
import { useSetTitle } from '../useSetTitle'

/** The address that the page was opened for last; the tab takes the title that came with it. */
export function useForeignAddress() {
  const { currentRoute } = useRouter()
  const { shown } = usePage()
  const { setTitle } = useSetTitle('')
  const address = ref('')

  watch(() => shown.value ? currentRoute.value.query : undefined, (query) => {
    if (!query) return
    address.value = decodeOnce(query.url)
    void setTitle(decodeOnce(query.title))
  }, { immediate: true })

  return address
}

/** Whoever opens the page encodes address and title. A text that can't be decoded wasn't encoded, and is taken as it is. */
function decodeOnce(passed: LocationQueryValue | LocationQueryValue[]): string {
  const text = String(passed ?? '')
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
