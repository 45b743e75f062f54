/*
 * Holds the tab, search text, further criteria and loaded pages of the company's template library.
 * `search` must store the criteria before it restarts the list, because `question` reads them from
 * there.
 */
import { createGlobalState } from '@vueuse/core'
import { ref } from 'vue'
import { getCustomTempList } from '@/ui/core/api/bid-flow/templates'
import { ownedState } from '@/ui/core/stores/owned'
import { useGrowingList } from '@/ui/kit/loading/useGrowingList'

/**
 * The request and the growing list have to agree on this number.
 */
const PAGE_SIZE = 12

/** The company's template library. Its tab and search text stay when the page is closed. */
export const useEntResource = createGlobalState(() => {
  const tabActive = ref<1 | 2>(1)
  const inputValue = ref('')
  let further: { resType?: number } = {}

  const list = useGrowingList({
    question: () => ({ ...further, ownerType: tabActive.value, searchText: inputValue.value }),
    request: (pageNum, question) => getCustomTempList({ pageNum, pageSize: PAGE_SIZE, pageNeedCount: true, ...question }),
    id: 'entResId',
    pageSize: PAGE_SIZE,
  })

  ownedState(() => {
    tabActive.value = 1
    inputValue.value = ''
    list.clear()
  }, 'company', 'edition')

  // Criteria replace the former ones instead of adding to them, so a plain `search()`, as in
  // `changeTab`, drops an earlier `resType`.
  function search(criteria: typeof further = {}) {
    further = criteria
    void list.restart()
  }

  function changeTab(tab: 1 | 2) {
    if (tab === tabActive.value) return
    tabActive.value = tab
    search()
  }

  return { tabActive, inputValue, list, search, changeTab }
})
