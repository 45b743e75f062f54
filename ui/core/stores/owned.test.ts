// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { ownedState } from './owned'
import { useUserStore } from './user'

vi.mock('../router/router', () => ({}))

let user: ReturnType<typeof useUserStore>
beforeEach(() => {
  setActivePinia(createPinia())
  user = useUserStore()
  user.token = 'mine'
})

it('starts state anew for another user, and for another company or edition where asked to', () => {
  const restarts = { user: vi.fn(), company: vi.fn(), all: vi.fn() }
  // The calls so far, in the order user, company, all.
  const counts = () => Object.values(restarts).map(restart => restart.mock.calls.length)
  ownedState(restarts.user)
  ownedState(restarts.company, 'company')
  ownedState(restarts.all, 'company', 'edition')
  // Learning the id for the first time is no change of user, so nothing restarts.
  user.userInfo = { userId: 7 }
  expect(counts()).toEqual([0, 0, 0])
  // Only the third callback has asked for editions.
  user.belongVersion = 2
  expect(counts()).toEqual([0, 0, 1])
  user.enterpriseInfo = { entId: 3 }
  expect(counts()).toEqual([0, 1, 2])
  // Another user restarts everything, whichever kinds were asked for.
  user.userInfo = { userId: 8 }
  expect(counts()).toEqual([1, 2, 3])
  // Resetting the user store takes the id away, which restarts all three as well.
  user.$reset()
  expect(counts()).toEqual([2, 3, 4])
})

it('keeps state of the kind "work" when its user joins a company in the personal edition, but not state of the kind "company"', () => {
  user.$patch({ userInfo: { userId: 7 }, belongVersion: 1 })
  const restarts = { work: vi.fn(), company: vi.fn() }
  ownedState(restarts.work, 'work')
  ownedState(restarts.company, 'company', 'edition')
  // In edition 1 a new company concerns only the state that asked for "company".
  user.enterpriseInfo = { entId: 3 }
  expect(restarts.work).not.toHaveBeenCalled()
  expect(restarts.company).toHaveBeenCalledOnce()
  user.belongVersion = 2
  user.enterpriseInfo = { entId: 4 }
  // Two restarts in all, after the edition and then the company have changed: outside the personal
  // edition a company matters to "work", too.
  expect(restarts.work).toHaveBeenCalledTimes(2)
})

it('gives an answer back only to the user who has asked for it', async () => {
  const own = ownedState(() => {})
  const answers = [own(Promise.resolve('memos')), own(Promise.reject(new Error('refused')))]
  // The id becomes known only now, but the user is the same: both the result and the error reach
  // the caller.
  user.userInfo = { userId: 7 }
  await expect(answers[0]).resolves.toBe('memos')
  await expect(answers[1]).rejects.toThrow('refused')
  const late = [own(Promise.resolve('memos')), own(Promise.reject(new Error('refused')))]
  user.userInfo = { userId: 8 }
  // User 8 has taken over from user 7, so the result is withheld, and the refusal turns into
  // undefined instead of an error.
  expect(await Promise.all(late)).toEqual([undefined, undefined])
})
