import { createGlobalState } from '@vueuse/core'
import { ref } from 'vue'
import { getBidList } from '@/ui/core/api/bid-flow/starting'
import { getBidList as getPersonalBidList } from '@/ui/core/api/personal/starting'
import { VERSION_ENT } from '@/ui/core/constants/editions'
import { dataOf } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import { useUserStore } from '@/ui/core/stores/user'
import { useLatest } from '@/ui/kit/useLatest'

/** How many collected projects wait to be started, in the edition in use. */
export const useWorkbench = createGlobalState(() => {
  const pendingProjectNum = ref(0)
  const own = ownedState(() => { pendingProjectNum.value = 0 }, 'work')
  const latest = useLatest()

  /** Loads the number, and answers whether a new one has come. The request layer tells the user of a failure, and the old number stays. */
  async function updateCollectProj(): Promise<boolean> {
    const ask = useUserStore().belongVersion === VERSION_ENT ? getBidList : getPersonalBidList
    const total = await latest(own(ask({ listType: 1 }).then(dataOf).then(data => data.total))).catch(() => undefined)
    if (total === undefined) return false
    pendingProjectNum.value = Number(total)
    return true
  }

  return { pendingProjectNum, updateCollectProj }
})
