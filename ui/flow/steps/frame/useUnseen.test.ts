// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import type { Dynamics } from '@/contract/projects/instance'
import { useUserStore } from '@/ui/core/stores/user'
import { useUnseen } from './useUnseen'

// Each member's index becomes its `userId`, and the user has id 0. So a single 周以宁 is the user,
// while a second one, with id 1, is a namesake: entries under that name then count as possibly
// someone else's.
it.each<[event: string, entry: Partial<Dynamics>, members: string[], outdated: boolean]>([
  ['a colleague\'s action', { realName: '林静' }, [], true],
  ['a colleague\'s action without parameters', { realName: '林静', opParams: undefined }, [], true],
  ['a colleague\'s comment', { realName: '林静', opParams: { commentContent: '请尽快审核' } }, [], false],
  ['one\'s own action', { realName: '周以宁' }, ['周以宁'], false],
  ['what a colleague of the same name may have done', { realName: '周以宁' }, ['周以宁', '周以宁'], true],
])('tells whether the page is outdated after %s', (_, entry, members, outdated) => {
  setActivePinia(createPinia())
  // Id 0 also shows that the ids are compared as text, not tested for being truthy.
  useUserStore().$patch({ userInfo: { userId: 0 }, enterpriseInfo: { realName: '周以宁' } })
  const events = [{ dynamicId: 1, realName: '林静', opParams: {} }]
  const detail = { data: { projUsers: members.map((realName, userId) => ({ realName, userId })) } }
  const project = { detail, dynamics: { data: events } } as unknown as Parameters<typeof useUnseen>[0]
  const { events: known, isOutdated, see } = useUnseen(project)
  // The first `see` has nothing to compare with, so it answers false, but it makes entry 1 the
  // known state.
  expect(see(known()!)).toBe(false)
  project.dynamics.data = [{ dynamicId: 2, opParams: {}, ...entry } as Dynamics, ...project.dynamics.data!]
  // The order matters: `isOutdated` only looks, `see` compares and then stores entry 2 as seen, so
  // the last `isOutdated` is false in all cases.
  expect([isOutdated(), see(known()!), isOutdated()]).toEqual([outdated, outdated, false])
})
