/*
 * Describes the team screens to measure. The one for roles names `hire` as its preparation, which
 * fills the sample store up to two hundred members.
 */
import { mainMembers } from '@/service/samples/people'
import type { Service } from '@/service/service'
import type { Screen } from '../screens'

/** The company gets two hundred members. */
function hire(service: Service) {
  const members = mainMembers(service)
  service.transaction(() => {
    // With three members at first, the fourth copies `members[3 % 3]`, the first one, under fresh
    // ids. A team that already has two hundred gains none.
    for (let at = members.length; at < 200; at++)
      service.store.members.put({ ...members[at % members.length]!, entUserId: service.nextId(), userId: service.nextId(), roleCode: '1000' })
  })
}

export const screens: Screen[] = [
  { address: '/team/org/employee', list: '/lh-comp/uws/ent_rbac/ent/user/mgr/list', field: '.lh-search input:not([readonly], [role=combobox])' },
  { address: '/team/roles-permissions/achieve', prepare: hire, before: '.side-list .entry:last-child button', opener: '.buttons .fill', tick: '.members .el-checkbox' },
  { address: '/team/setting', ready: '.team-setting' },
  { address: '/team/operationLog', field: '.lh-search input' },
]
