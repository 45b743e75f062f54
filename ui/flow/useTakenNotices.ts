import { createGlobalState } from '@vueuse/core'
import { shallowReactive } from 'vue'
import type { Id } from '@/contract/envelope'
import type { BidNotice } from '@/contract/tenders/notices'
import { ownedState } from '@/ui/core/stores/owned'

/** On which tender notices a bid was started or ended since they were loaded, for all components that show them. */
export const useTakenNotices = createGlobalState(() => {
  const changes = shallowReactive(new Map<string, { taken: boolean, number: number }>())
  /** For each notice, the number of the last change before it was first shown: only later changes are newer than the notice itself. */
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
