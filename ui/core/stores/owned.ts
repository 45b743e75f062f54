import { watch } from 'vue'
import { VERSION_PERSONAL } from '../constants/editions'
import { useUserStore } from './user'

/**
 * State that belongs to the user and outlives screens, in a store or a global composable. It starts anew with a
 * sign-out and for another user, and where asked for another company or edition too. What is returned gives an
 * answer back only to whom asked for it; for somebody else it comes as `undefined`, and so does a failure:
 *
 *     const own = ownedState(restart, 'company')
 *     const reply = await own(getMemoList({ pageNum }))
 *     if (!reply) return
 */
export function ownedState(restart: () => void, ...also: ('company' | 'edition')[]) {
  const user = useUserStore()
  let owners = 0

  /** Empty while the profile is on its way: its arrival changes nothing. */
  function owner(): string {
    if (!user.isLogin) return 'nobody'
    if (user.userId === undefined) return ''
    // What came while the service worked for another company goes as well where the user returns to the former one. In the
    // personal edition nothing is a company's: whoever gets into one there keeps it all.
    const company = user.belongVersion !== VERSION_PERSONAL && [user.enterpriseInfo.entId, user.changedTo?.entId]
    return [user.userId, also.includes('company') && company, also.includes('edition') && user.belongVersion].join()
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
