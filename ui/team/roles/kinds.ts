import type { Role } from '@/contract/companies/companies'
import type { RoleHolder } from '@/contract/companies/roles'
import type { Id, Paged, Paging, ResponseEnvelope } from '@/contract/envelope'
import * as api from '@/ui/core/api/roles'
import { useUserStore } from '@/ui/core/stores/user'
import { checkBidRole, isCompanyManager } from '@/ui/core/utils/roles'

interface Rights { describe: boolean, add: boolean, remove: boolean }

export interface RoleKind {
  title: string
  getRoles: () => Promise<ResponseEnvelope<Role[]>>
  getMembers: (question: Paging & { realName?: string }, role: Role) => Promise<ResponseEnvelope<Paged<RoleHolder>>>
  bind: (holders: { roleId: Id, userIdList: Id[] }) => Promise<ResponseEnvelope>
  remove: (userId: Id) => Promise<ResponseEnvelope>
  /** Names the right that a member loses with the role, for the question before that. */
  removedRight: (role: Role) => string
  rename?: (role: { roleId: Id, roleName: string }) => Promise<ResponseEnvelope>
  /** What the user can do with a role. `isChosen` is false until a role has been clicked. */
  rightsOn: (role: Role | undefined, isChosen: boolean) => Rights
}

/** By the user's own role: the roles to which they can add members, and those from which they can remove some. */
const enterpriseRights: Record<string, { add: string[], remove: string[] }> = {
  '0': { add: ['root', '1000'], remove: ['root'] },
  'root': { add: ['1000'], remove: [] },
  '1000': { add: [], remove: [] },
}

/** By the user's own role: the workbench roles that they can neither give nor take away. */
const bidRightsEndAt: Record<string, string[]> = { '0': ['0'], 'root': ['0', 'root'] }

export const enterpriseRoles: RoleKind = {
  title: '企业角色',
  getRoles: () => api.getRoleList(),
  getMembers: (question, { roleId }) => api.getMgrUserList({ ...question, roleId }),
  bind: api.bindUserEntRole,
  remove: userId => api.delUserEntRole({ userId }),
  removedRight: () => '超级管理员权限',
  rightsOn: (role) => {
    const rights = enterpriseRights[useUserStore().roleCode]
    const code = role?.roleCode ?? ''
    return {
      describe: isCompanyManager(),
      add: rights ? rights.add.includes(code) : true,
      remove: rights?.remove.includes(code) ?? false,
    }
  },
}

export const workbenchRoles: RoleKind = {
  title: '工作台角色',
  getRoles: () => api.getBidFlowRoleList(),
  getMembers: (question, { roleCode }) => api.getUserRoleList({ ...question, entId: useUserStore().enterpriseInfo.entId, roleCode }),
  bind: api.bindUserRole,
  remove: userId => api.removeWorkbenchRoleUser({ userIdList: [userId] }),
  removedRight: ({ roleName }) => roleName,
  rename: api.changeUserRoleName,
  rightsOn: (role, isChosen) => {
    const manages = isChosen && !!role && checkBidRole(['0', 'root']) && !bidRightsEndAt[useUserStore().bidRoleCode].includes(role.roleCode)
    return { describe: true, add: manages, remove: manages }
  },
}
