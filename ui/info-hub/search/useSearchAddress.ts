import { onMounted, watch } from 'vue'
import type { LocationQuery } from 'vue-router'
import { usePage } from '@/ui/core/page'
import { useRouter } from '@/ui/core/router/router'

interface Options {
  /** The query key of the searched word. The key of the kind is `type`. */
  wordKey: string
  /** Starts the search that the address names, if another one is on show. */
  begin: (word: string, type: string) => void
}

/** Keeps a search page's search in its address, so that links and the page's tab lead to it. */
export function useSearchAddress({ wordKey, begin }: Options) {
  const router = useRouter()
  const { path, shown } = usePage()
  let current: string | undefined

  /** The page's query; nothing while another tab is on display, since the address is that tab's. */
  const address = () => shown.value && router.currentRoute.value.path === path ? router.currentRoute.value.query : undefined

  function follow(query?: LocationQuery) {
    if (!query) return
    const [word, type] = [String(query[wordKey] ?? ''), String(query.type ?? '')]
    if (JSON.stringify([word, type]) === current) return
    current = JSON.stringify([word, type])
    begin(word, type)
  }
  // Only once the page is mounted, since a search needs its components.
  onMounted(() => follow(address()))
  watch(address, follow)

  /** Puts a search that was made on the page into its address. */
  return function name(word: string, type: string | number) {
    current = JSON.stringify([word, String(type)])
    void router.replace({ path, query: { [wordKey]: word, type } })
  }
}
