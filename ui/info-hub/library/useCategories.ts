import { computed, ref } from 'vue'
import type { Id } from '@/contract/envelope'
import type { ResourceRoot } from '@/contract/platform/resources'
import { getLibraryTabList } from '@/ui/core/api/info-hub/library'
import { RESOURCE_CERT_TYPE } from '@/ui/core/constants/content'
import { useAnswer } from '@/ui/kit/useAnswer'

/** The categories of one kind of resources, for `ShapedTabs` or as a tree for `ShapedTrees`, and the chosen one. */
export function useCategories(type: ResourceRoot, shape: 'tabs' | 'tree' = 'tabs') {
  const answer = useAnswer(getLibraryTabList)
  const list = computed(() => answer.data?.list ?? [])
  const category = ref<Id>()

  const tabs = computed(() => list.value
    .filter(({ typeId, nodeLevel }) => type === RESOURCE_CERT_TYPE ? Number(typeId) !== type : nodeLevel !== 0)
    .map(({ typeId, typeName }) => ({ value: typeId, label: typeName })))

  async function load(): Promise<void> {
    const arrived = await answer.load({ typeId: type, pageSize: 999, ...shape === 'tree' && { structureType: shape } })
    // Chooses the first category, which is often the kind itself and has no tab. `ShapedTrees` chooses by itself.
    if (arrived && shape === 'tabs') category.value = list.value[0]?.typeId
  }

  return {
    category, tabs, load,
    root: computed(() => list.value[0]),
    loading: computed(() => answer.loading),
    failed: computed(() => !answer.loading && !answer.data),
  }
}
