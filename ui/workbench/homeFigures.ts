import { createGlobalState } from '@vueuse/core'
import { shallowRef } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { dataOf } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import { useLatest } from '@/ui/kit/useLatest'

/** The counters of a home: one record for all its blocks, which the next home starts with. */
export function homeFigures<Figures extends object>(ask: () => Promise<ResponseEnvelope<Figures>>) {
  return createGlobalState(() => {
    /** Empty until the first answer. */
    const statisticalData = shallowRef<Partial<Figures>>({})
    const own = ownedState(() => { statisticalData.value = {} }, 'company', 'edition')
    const latest = useLatest()

    /** The request layer tells of a failure, and the old figures stay. */
    async function initStatisticalData(): Promise<void> {
      const data = await latest(own(ask().then(dataOf))).catch(() => undefined)
      if (data) statisticalData.value = data
    }

    return { statisticalData, initStatisticalData }
  })
}
