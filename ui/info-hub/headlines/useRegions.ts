import { computed, ref, shallowRef } from 'vue'
import type { Region } from '@/contract/platform/reference'
import { atEachShowing } from '@/ui/core/page'
import { useAreaStore } from '@/ui/core/stores/area'

/** The province that news may be narrowed to. */
export function useRegions() {
  const regions = shallowRef<Region[]>([])
  const regionCode = ref('350000')
  const everywhere = ref(true)
  const regionName = computed(() => regions.value.find(region => region.regionCode === regionCode.value)?.regionFullName)

  const loading = ref(false)
  /** Loads the provinces. After a failure, of which the request layer tells the user, the next showing or the opening of the empty list tries again. */
  async function loadRegions() {
    loading.value = true
    regions.value = await useAreaStore().getRegion().catch(() => regions.value)
    loading.value = false
  }
  atEachShowing(() => void loadRegions())

  return { regions, regionCode, regionName, everywhere, loading, loadRegions }
}
