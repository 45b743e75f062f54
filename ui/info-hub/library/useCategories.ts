import { computed, ref } from 'vue'
import type { Id } from '@/contract/envelope'
import type { ResourceRoot } from '@/contract/platform/resources'
import { getLibraryTabList } from '@/ui/core/api/info-hub/library'
import { RESOURCE_CERT_TYPE } from '@/ui/core/constants/content'
import { useAnswer } from '@/ui/kit/useAnswer'

/** The categories of a kind as tabs. The first one is chosen at once, also where it is the kind itself, which has no tab. */
export function useCategories(type: ResourceRoot) {
  const answer = useAnswer(getLibraryTabList)
  const category = ref<Id>()

  const tabs = computed(() => (answer.data?.list ?? [])
    .filter(({ typeId, nodeLevel }) => type === RESOURCE_CERT_TYPE ? Number(typeId) !== type : nodeLevel !== 0)
    .map(({ typeId, typeName }) => ({ value: typeId, label: typeName })))

  async function load() {
    if (await answer.load({ typeId: type, pageSize: 999 })) category.value = answer.data?.list?.[0]?.typeId
  }

  return { answer, tabs, category, load }
}
