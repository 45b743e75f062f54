import { watch } from 'vue'
import { VERSION_PERSONAL } from '../constants/editions'
import { useUserStore } from './user'

/**
 * State that belongs to the user and outlives screens, in a store or a global composable. It starts anew with a
 * sign-out and for another user, and where asked for another company or edition too. "work" means the edition and, in
 * the enterprise edition, the company: who joins one while in the personal edition keeps the state. The returned
 * function hands on an answer only while the user who asked is still there, and otherwise `undefined`:
 *
 *     const own = ownedState(restart, 'company')
 *     const reply = await own(getMemoList({ pageNum }))
 *     if (!reply) return
 */
export function ownedState(restart: () => void, ...also: ('company' | 'edition' | 'work')[]) {
  const user = useUserStore()
  let owners = 0

  /** Empty until the profile has come, since its arrival is no change of user. */
  function owner(): string {
    if (!user.isLogin) return 'nobody'
    if (user.userId === undefined) return ''
    const edition = user.belongVersion
    // What came while the service worked for another company is dropped, too, when the user returns to the former one.
    const company = [user.enterpriseInfo.entId, user.changedTo?.entId]
    const kinds = { company, edition, work: [edition, edition !== VERSION_PERSONAL && company] }
    return [user.userId, ...also.map(kind => kinds[kind])].join()
  }

  watch(owner, (_, before) => {
    if (!before && user.isLogin) return
    owners++
    restart()
  }, { flush: 'sync' })

  return async <Answer>(question: Promise<Answer>): Promise<Answer | undefined> => {
    const mine = owners
    try {
      const answer = await question
      return mine === owners ? answer : undefined
    } catch (fault) {
      if (mine === owners) throw fault
    }
  }
}
