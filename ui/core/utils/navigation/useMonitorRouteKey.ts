import { ref, watch, type Ref } from 'vue'
import { usePage } from '../../page'
import { useRouter } from '../../router/router'

/**
 * For a screen that stays alive behind other tabs: loads at once, and again when the screen is shown with another
 * value under the query key. What other screens have under that key doesn't count.
 */
export function useMonitorRouteKey(key: string, load?: (value: string) => void): Readonly<Ref<string>> {
  const { currentRoute } = useRouter()
  const { path, shown } = usePage()
  const cacheKey = ref('')

  // The path alone isn't enough: a page that is just being replaced by another record's page has the same path.
  watch(() => shown.value && currentRoute.value.path === path ? currentRoute.value.query[key] : undefined, (value) => {
    if (value) cacheKey.value = String(value)
  }, { immediate: true })
  watch(cacheKey, value => value && load?.(value), { immediate: true })

  return cacheKey
}
