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

  /** The request layer tells of a failure; the next showing, or the opening of the empty list, asks again. */
  const loadRegions = () => void useAreaStore().getRegion().then((all) => { regions.value = all }, () => undefined)
  atEachShowing(loadRegions)

  return { regions, regionCode, regionName, everywhere, loadRegions }
}
