import { createGlobalState } from '@vueuse/core'
import { ref, shallowRef } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { dataOf } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import { useLatest } from '@/ui/kit/useLatest'

/** The figures on a home page, shared by all its cards. The page opens with those that were loaded last. */
export function homeFigures<Figures extends object>(ask: () => Promise<ResponseEnvelope<Figures>>) {
  return createGlobalState(() => {
    /** Empty until the first answer. */
    const statisticalData = shallowRef<Partial<Figures>>({})
    /** The last request has failed. */
    const failed = ref(false)
    const own = ownedState(() => {
      statisticalData.value = {}
      failed.value = false
    }, 'work')
    const latest = useLatest()

    /** Loads the figures. The request layer tells the user of a failure. */
    async function initStatisticalData(): Promise<void> {
      const data = await latest(own(ask().then(dataOf))).catch(() => null)
      if (data === undefined) return
      failed.value = !data
      if (data) statisticalData.value = data
    }

    /** A figure as the home page shows it. */
    const figure = (name: keyof Figures) => failed.value ? '-' : statisticalData.value[name] ?? 0

    return { statisticalData, failed, figure, initStatisticalData }
  })
}
