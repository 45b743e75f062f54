import { get, uniq } from 'lodash-es'
import { onScopeDispose, shallowRef, watch } from 'vue'
import { dataOf } from '@/ui/core/request/request'
import { useDebounce } from '@/ui/core/utils/useDebounce'
import { useLatest } from '@/ui/kit/useLatest'
import { searches, type Search } from './searches'
import { useBiddingProjectLibrary } from './useBiddingProjectLibrary'

/** Names that fit the text in the search box. */
export function useSuggestions() {
  const { activeTab, searchContent } = useBiddingProjectLibrary()
  const suggestions = shallowRef<{ word: string }[]>([])
  const latest = useLatest()

  async function suggest() {
    const { request, keyword, table }: Search<object> = searches[activeTab.value]
    const word = searchContent.value
    if (table || !word) return
    // The request layer tells the user of a failure, and the old suggestions stay.
    const data = await latest(request({ projName: word, companyName: word, centerName: word }).then(dataOf).catch(() => undefined))
    if (!data) return
    // Without repetitions, since a tender has a row for each of its notices.
    const names = uniq(data.list?.map(row => String(get(row, keyword) ?? '')))
    suggestions.value = names.filter(Boolean).map(word => ({ word }))
  }
  const { run } = useDebounce(suggest, 300, {})
  onScopeDispose(run.cancel)

  // Drops suggestions that are still loading: they were meant for another text.
  const dropLate = () => void latest(Promise.resolve())
  watch(searchContent, () => {
    dropLate()
    run()
  })
  watch(activeTab, () => {
    run.cancel()
    dropLate()
    suggestions.value = []
  })

  return suggestions
}
