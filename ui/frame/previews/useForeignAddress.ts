import { ref } from 'vue'
import { useMonitorRouteKey } from '@/ui/core/utils/navigation/useMonitorRouteKey'
import { useSetTitle } from '../useSetTitle'

/** The address that the page was opened for last; the tab takes the title that came with it. */
export function useForeignAddress() {
  const { setTitle } = useSetTitle()
  const address = ref('')
  useMonitorRouteKey('url', url => address.value = decodeOnce(url))
  useMonitorRouteKey('title', title => setTitle(decodeOnce(title)))
  return address
}

/** Openers encode what they pass on. What was not encoded, and can't be decoded, is taken as it is. */
function decodeOnce(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
