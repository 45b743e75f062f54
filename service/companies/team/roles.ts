/*
 * Lists roles with their holders and changes who holds them. There are two independent sets: the
 * enterprise role, kept in a member's roleCode, and the workbench role, kept in bidRoleCode. A
 * change first finds the members concerned, then checks the caller's own role against the new role
 * and the present ones, and only then patches and logs. One member who may not be changed
 * therefore stops the whole request before anything is stored.
 */
import type { RoleServices } from '@/contract/companies/roles'
import { headImage } from '../../accounts/users'
import { forbid, found, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers, SignedIn } from '../../engine/gateway'
import { contains, page } from '../../engine/lists'
import { id, ids, required } from '../../engine/read'
import type { Service } from '../../service'
import { lastOperation, logOperation } from '../operation-log'
import { memberIn, placeIn } from '../people'
import type { Member, WorkbenchRole } from '../records'
import { bidRoleName, enterpriseRoles, workbenchRoles } from '../role-names'
import { administratorOf, creatorOf, memberOf } from '../viewer'
import { activeMembers, type ActiveMember } from './departments'

export const roles: Handlers<keyof RoleServices> = {
  '/lh-comp/uws/ent_rbac/ent/role/mgr/list': (call) => {
    memberOf(call)
    return enterpriseRoles
  },

  '/lh-comp/uws/ent_rbac/ent/role/mgr/user/list': (call) => {
    const { roleCode } = roleById(enterpriseRoles, call.request.roleId)
    const holders = activeMembers(call, memberOf(call).entId).filter(member => member.roleCode === roleCode)
    return page(named(holders, call.request.realName), call.request, member => showHolder(call, member))
  },

  '/lh-comp/uws/ent_rbac/bind_user_role': (call) => {
    const administrator = administratorOf(call)
    // This request names people by user id and the next one by entUserId. Both end in giveRole, so
    // the same limits hold for them.
    giveRole(call, administrator, call.request.roleId, chosen(call, administrator.entId))
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/update/role': (call) => {
    const { request } = call
    const administrator = administratorOf(call, request.entId)
    const targets = ids(request.entUserIdList).map(entUserId => placeIn(call, administrator.entId, entUserId))
    giveRole(call, administrator, request.targetRoleId, targets)
  },

  '/lh-comp/uws/ent_rbac/del_role_user': (call) => {
    const creator = creatorOf(call)
    const member = found(memberIn(call, creator.entId, id(call.request.userId)))
    // The creator's own role can't be taken away, not even by the creator.
    if (member.roleCode === '0') return forbid()
    call.store.members.patch(member.entUserId, { roleCode: '1000' })
    logOperation(call, creator, `移除了${member.realName}的超级管理员权限`)
  },

  '/lh-comp/uws/proj/bidflow/role/role_list': (call) => {
    const company = call.store.companies.get(memberOf(call).entId)!
    // The spread keeps the role's id and code, and only the name shown depends on the company.
    return workbenchRoles.map(role => ({ ...role, roleName: bidRoleName(company, role.roleCode)! }))
  },

  '/lh-comp/uws/proj/bidflow/role/user_role_list': (call) => {
    const { request } = call
    const holders = activeMembers(call, memberOf(call, request.entId).entId).filter(member => member.bidRoleCode === id(request.roleCode))
    return page(named(holders, request.realName), request, member => showHolder(call, member))
  },

  '/lh-comp/uws/proj/bidflow/role/bind_user_role': (call) => {
    const { roleCode, roleName } = roleById(workbenchRoles, call.request.roleId)
    // The new role goes into the check as well, or a manager could hand out a role beyond their
    // own reach.
    const { manager, members } = workbenchTargets(call, roleCode)
    for (const member of members) call.store.members.patch(member.entUserId, { bidRoleCode: roleCode })
    logOperation(call, manager, `将${nameList(members)}设为${roleName}`)
  },

  '/lh-comp/uws/proj/bidflow/role/del_role_user': (call) => {
    const { manager, members } = workbenchTargets(call)
    // Clears the workbench role alone; the enterprise role in roleCode stays.
    for (const member of members) call.store.members.patch(member.entUserId, { bidRoleCode: undefined })
    logOperation(call, manager, `移除了${nameList(members)}的工作台角色`)
  },

  '/lh-comp/uws/proj/bidflow/role/mdf_role_name': (call) => {
    const { request, store } = call
    const member = memberOf(call)
    const { roleCode, roleName } = roleById(workbenchRoles, request.roleId)
    const name = required(request.roleName, '备注名', 50)
    const { bidRoleNames } = store.companies.get(member.entId)!
    // The other names are copied over, since the patch replaces the whole object. The name is kept
    // under roleCode, although the request gives roleId.
    store.companies.patch(member.entId, { bidRoleNames: { ...bidRoleNames, [roleCode]: name } })
    logOperation(call, member, `将工作台角色「${roleName}」备注为「${name}」`)
  },
}

/** The creator gives every role but their own. From a super administrator, only a request is accepted that leaves plain members as they are. */
function giveRole(service: Service, administrator: Stored<Member>, roleId: unknown, members: Stored<Member>[]) {
  const { roleCode, roleName } = roleById(enterpriseRoles, roleId)
  // For the creator, code '0', this allows every code but '0'. For anybody else it allows '1000'
  // alone, both as the new role and as the present one.
  const mayChange = (code: string) => code !== '0' && (administrator.roleCode === '0' || code === '1000')
  // If the creator gives '1000' to members who hold '1000' and '0', the '0' fails the check and
  // neither is patched.
  if (![roleCode, ...members.map(member => member.roleCode)].every(mayChange)) return forbid()
  for (const { entUserId } of members) service.store.members.patch(entUserId, { roleCode })
  logOperation(service, administrator, `将${nameList(members)}设为${roleName}`)
}

/** The members whose workbench role changes, where the caller's own one allows it. */
function workbenchTargets(call: SignedIn & { request: { userIdList?: unknown } }, given?: WorkbenchRole) {
  const manager = memberOf(call)
  const members = chosen(call, manager.entId)
  // Undefined for a caller who has no workbench role or one that isn't in beyondManager; both are
  // refused below.
  const beyond = manager.bidRoleCode && beyondManager[manager.bidRoleCode]
  // Members without a workbench role, and a removal without a given one, add undefined here, which
  // the check passes over.
  const touched = [given, ...members.map(member => member.bidRoleCode)]
  return beyond && !touched.some(code => code && beyond.includes(code)) ? { manager, members } : forbid()
}

/** By each workbench role whose holders may change those of others: the roles that they can neither give nor take away. */
const beyondManager: Partial<Record<WorkbenchRole, WorkbenchRole[]>> = { '0': ['0'], 'root': ['0', 'root'] }

function chosen(call: SignedIn & { request: { userIdList?: unknown } }, entId: number): Stored<Member>[] {
  // One person who has left the company fails the whole selection, so callers never work on a part
  // of it.
  const members = ids(call.request.userIdList).map(userId => found(memberIn(call, entId, userId), '所选人员已不在本企业，请重新选择'))
  return members.length ? members : refuse('请选择成员')
}

function roleById<Role extends { roleId: number }>(all: Role[], roleId: unknown): Role {
  // Compared as text, since the request may carry the id as a string.
  return found(all.find(role => String(role.roleId) === id(roleId)), '角色不存在')
}

function named(members: ActiveMember[], realName: unknown): ActiveMember[] {
  return members.filter(member => contains(member.realName, realName))
}

function nameList(members: Stored<Member>[]): string {
  return members.map(member => member.realName).join('、')
}

function showHolder(service: Service, member: ActiveMember) {
  // deptName is empty for a member without a department. updateTime comes from the operation log,
  // not from the member's record.
  const { userId, realName, deptId } = member
  return {
    userId, realName,
    headImg: headImage(service, userId),
    deptName: service.store.departments.get(deptId)?.deptName ?? '',
    updateTime: lastOperation(service, member),
  }
}
