import { onMounted, watch } from 'vue'
import type { LocationQuery } from 'vue-router'
import { usePage } from '@/ui/core/page'
import { useRouter } from '@/ui/core/router/router'

interface Options {
  /** The query key of the word; that of the kind is `type`. */
  wordKey: string
  /** Searches for what the address names, which is another search than the one on show. */
  begin: (word: string, type: string) => void
}

/** A search page's address names its search: links lead to it, and the tab leads back to it. */
export function useSearchAddress({ wordKey, begin }: Options) {
  const router = useRouter()
  const { path, shown } = usePage()
  let current: string | undefined

  /** The page of another tab has an address of its own. */
  const address = () => shown.value && router.currentRoute.value.path === path ? router.currentRoute.value.query : undefined

  function follow(query?: LocationQuery) {
    if (!query) return
    const [word, type] = [String(query[wordKey] ?? ''), String(query.type ?? '')]
    if (JSON.stringify([word, type]) === current) return
    current = JSON.stringify([word, type])
    begin(word, type)
  }
  // Not before the page is mounted, since a search needs its parts.
  onMounted(() => follow(address()))
  watch(address, follow)

  /** Puts a search that was made on the page into its address. */
  return function name(word: string, type: string | number) {
    current = JSON.stringify([word, String(type)])
    void router.replace({ path, query: { [wordKey]: word, type } })
  }
}
