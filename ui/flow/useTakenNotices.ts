import { createGlobalState } from '@vueuse/core'
import { shallowReactive } from 'vue'
import type { Id } from '@/contract/envelope'
import type { BidNotice } from '@/contract/tenders/notices'
import { ownedState } from '@/ui/core/stores/owned'

/** Which notices have been taken up for a bid or given back since they were loaded, for all who show them. */
export const useTakenNotices = createGlobalState(() => {
  const changes = shallowReactive(new Map<string, { taken: boolean, number: number }>())
  /** For each notice the number of the last change before it came: only later changes know better than the notice itself. */
  const before = new WeakMap<BidNotice, number>()
  let last = 0
  const own = ownedState(() => changes.clear(), 'work')

  function isTaken(notice: BidNotice): boolean {
    if (!before.has(notice)) before.set(notice, last)
    const change = changes.get(String(notice.projSecId))
    return change && change.number > before.get(notice)! ? change.taken : notice.hasBidInst
  }

  function remember(taken: boolean, ...sections: Id[]): void {
    last++
    for (const section of sections) changes.set(String(section), { taken, number: last })
  }

  return { own, isTaken, remember }
})
