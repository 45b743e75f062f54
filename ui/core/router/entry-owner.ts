import { watch } from 'vue'
import { VERSION_PERSONAL } from '../constants/editions'
import { useUserStore } from '../stores/user'

/*
 * Each entry of the browser's history remembers who saw its page, in which edition and, in the enterprise
 * edition, for which company: after a change "back" must not show what was open before.
 */

function owner(): string | undefined {
  const { userId, enterpriseInfo, belongVersion } = useUserStore()
  return userId ? [userId, belongVersion !== VERSION_PERSONAL && enterpriseInfo.entId, belongVersion].join() : undefined
}

/** Called after each navigation. */
export function claimEntry(): void {
  history.replaceState({ ...history.state, owner: owner() }, '')
}

/** A user who changes to another company or edition takes the page on display along, if it was theirs before. */
export function takeEntryAlong(): void {
  watch([() => useUserStore().userId, owner], ([user], [userBefore, ownerBefore]) => {
    if (user === userBefore && history.state?.owner === ownerBefore) claimEntry()
  }, { flush: 'sync' })
}

/** During a navigation through the history the browser already stands at the entry that it leads to. */
export function isOthersEntry(): boolean {
  const seenBy: unknown = history.state?.owner
  return seenBy !== undefined && seenBy !== owner()
}
