// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { MemberRow } from '@/contract/companies/members'
import { useUserStore } from '@/ui/core/stores/user'
import { getExtraFields } from './commands'

// The rights are worked out without any navigation, so an empty module is enough for the router.
vi.mock('@/ui/core/router/router', () => ({}))

// The expected values follow the order of the members below: creator, super administrator, role
// `1000`. For a super administrator the first two fall under `others`, which is empty.
it.each([
  ['the creator', '0', [false, true, true]],
  ['a super administrator', 'root', [false, false, true]],
])('lets %s remove only the members whom that role may remove', (_, roleCode, mayRemove) => {
  // A new store for each case keeps the role of the previous one out.
  setActivePinia(createPinia())
  useUserStore().roleInfo = { roleCode }
  const members = ['0', 'root', '1000'].map(roleCode => ({ roleList: [{ roleCode }] }) as MemberRow)
  expect(members.map(member => getExtraFields(member).includes('removeTeam'))).toEqual(mayRemove)
})
