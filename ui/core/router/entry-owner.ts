import { useUserStore } from '../stores/user'

/*
 * Each entry of the browser's history remembers who saw its page: after a change of user "back" must not show what
 * the former one had open.
 */

const owner = () => useUserStore().userId?.toString()

/** After each navigation. */
export function claimEntry(): void {
  history.replaceState({ ...history.state, owner: owner() }, '')
}

/** During a navigation through the history the browser already stands at the entry that it leads to. */
export function isOthersEntry(): boolean {
  const seenBy: unknown = history.state?.owner
  return seenBy !== undefined && seenBy !== owner()
}
