// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useUserStore } from '../stores/user'
import { isCompanyCreator, isCompanyDataEditor, isCompanyManager } from './roles'

// An empty module replaces the router, as nothing here navigates.
vi.mock('../router/router', () => ({}))

// The rights stand in the order of the calls below: manager, creator, data editor. The first two
// are refused by listed roles, so an undefined role passes; a bidder edits data through workbench
// role 1001 alone.
it.each<[string, roleCode: string | undefined, bidRoleCode: string | undefined, rights: boolean[]]>([
  ['the creator', '0', '0', [true, true, true]],
  ['an administrator without a role in the workbench', 'root', undefined, [true, false, true]],
  ['a bidder', '1000', '1001', [false, false, true]],
  ['an estimator', '1000', '1002', [false, false, false]],
  ['a member without a role in the workbench', '1000', undefined, [false, false, false]],
  ['somebody whose roles have not come', undefined, undefined, [true, true, true]],
])('lets %s manage the company, give it away, and edit its data', (_, roleCode, bidRoleCode, rights) => {
  // A fresh store for each row keeps the roles of the row before out.
  setActivePinia(createPinia())
  useUserStore().roleInfo = { roleCode, bidRoleCode }
  expect([isCompanyManager(), isCompanyCreator(), isCompanyDataEditor()]).toEqual(rights)
})
