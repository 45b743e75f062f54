/*
 * Keeps one template search for all callers: source, search text, owner and the pages loaded so
 * far. A changed ref has no effect on the list until `search` or `changeSource` restarts it, which
 * takes up a new `question`.
 */
import { createGlobalState } from '@vueuse/core'
import { ref } from 'vue'
import type { PickerTemplate } from '@/contract/documents/templates'
import { getTempList } from '@/ui/core/api/bid-flow/documents'
import { ownedState } from '@/ui/core/stores/owned'
import { useGrowingList } from '@/ui/kit/loading/useGrowingList'

/** The templates that a picker offers, with their search. All pickers share them, since a screen may have several. */
export const useBidTemplate = createGlobalState(() => {
  const tempSource = ref<PickerTemplate['bidDocTypeId']>(1)
  const keyword = ref('')
  const ownerType = ref<1 | 2>(1)

  const list = useGrowingList({
    // The owner matters only for source 3; the others send an empty one, whatever `ownerType`
    // holds.
    question: () => ({ bidDocTypeId: tempSource.value, ownerType: tempSource.value === 3 ? ownerType.value : '', bidDocTpltName: keyword.value }),
    request: (pageNum, question) => getTempList({ pageNum, pageSize: 10, pageNeedCount: true, ...question }),
    id: 'id',
  })

  ownedState(() => {
    tempSource.value = ownerType.value = 1
    keyword.value = ''
    list.clear()
  }, 'company', 'edition')

  const search = () => void list.restart()

  function changeSource(source: PickerTemplate['bidDocTypeId']) {
    // Without this check, choosing the current source again would throw away the loaded pages.
    if (source === tempSource.value) return
    tempSource.value = source
    search()
  }

  return { tempSource, keyword, ownerType, list, search, changeSource }
})
