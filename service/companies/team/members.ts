/*
 * Lists the members of a company and lets its administrators add, edit and remove them or put them
 * into bidding groups. A member is a record of its own with an `entUserId`, and its `userId` may
 * be missing, so the code keeps the two ids apart and checks for the second before using it.
 * Changes to one member go through `managed`, which decides whether the caller may touch that
 * person. Removal first finds out what the member would leave behind, then requires someone to
 * take it over, and only then writes.
 */
import type { MemberRow, MemberServices } from '@/contract/companies/members'
import { mobileNumber } from '../../accounts/codes/codes'
import { headImage } from '../../accounts/users'
import { forbid, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers, SignedIn } from '../../engine/gateway'
import { contains, equals, page } from '../../engine/lists'
import { id, ids, required, text } from '../../engine/read'
import { addToGroup, handOverWork, workOf } from '../../projects/membership'
import type { Service } from '../../service'
import { lastOperation, logOperation } from '../operation-log'
import { memberIn, personIn, placeIn } from '../people'
import type { Member } from '../records'
import { enterpriseRole } from '../role-names'
import { administratorOf, memberOf } from '../viewer'
import { departmentIn, rootOf } from './departments'
import { settleCurrentCompany } from './membership'

export const members: Handlers<keyof MemberServices> = {
  '/lh-comp/uws/ent_rbac/ent/user/mgr/list': (call) => {
    const { request, store } = call
    const { entId } = memberOf(call, request.entId)
    // Choosing the root lists the whole company, in line with the number shown for the root among
    // the departments. Any other choice lists only those placed directly in it.
    const everybody = id(request.deptId) === String(rootOf(call, entId).deptId)
    const rows = store.members.filter(member => member.entId === entId
      && (everybody || equals(member.deptId, request.deptId))
      && equals(member.jobStepStatus, request.userStatus)
      && contains(member.realName, request.realName))
    return page(rows, request, member => show(call, member))
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/invite': (call) => {
    const { request, store, clock, nextId } = call
    const inviter = administratorOf(call)
    const { entId } = inviter
    const bindPhone = mobileNumber(request.bindPhone)
    // The number must be new to this company only; the same person may be a member of others.
    if (store.members.find(member => member.entId === entId && member.bindPhone === bindPhone)) return refuse('该手机号已在团队中')
    // The record starts without a `userId`. Until it has one, the picker's lists leave the person
    // out and they cannot be added to a bidding group.
    const { realName } = store.members.put({
      entUserId: nextId(), entId, bindPhone, roleCode: '1000', jobStepStatus: 4, inviterUserId: inviter.userId, createTime: clock.text(),
      realName: required(request.realName, '姓名', 50),
      position: text(request.position, 50),
      bindEmail: text(request.bindEmail, 100),
      deptId: id(request.deptId) ? departmentIn(call, entId, request.deptId).deptId : undefined,
    })
    logOperation(call, inviter, `添加了成员${realName}`)
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/edit': (call) => {
    const { request, store } = call
    const { administrator, member } = managed(call, request.entUserId)
    const change: Partial<Member> = {}
    // The first entry of `deptList` wins over `deptId`, and further entries are ignored. If
    // neither is given, the department stays as it is.
    const deptId = ids(request.deptList)[0] ?? id(request.deptId)
    if (deptId) change.deptId = departmentIn(call, member.entId, deptId).deptId
    if (request.realName !== undefined) change.realName = required(request.realName, '姓名', 50)
    if (request.bindEmail !== undefined) change.bindEmail = text(request.bindEmail, 100)
    if (request.position !== undefined) change.position = text(request.position, 50)
    store.members.patch(member.entUserId, change)
    logOperation(call, administrator, `修改了成员${member.realName}的信息`)
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/delete/preview': (call) => {
    // Uses the same `leftBehind` as the removal, so it tells in advance which recipients that will
    // ask for.
    return leftBehind(call, managed(call, call.request.entUserId).member)
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/delete': (call) => {
    const { request, store } = call
    const { administrator, member } = managed(call, request.entUserId)
    // `managed` lets creators reach their own record, so this is what keeps them from removing
    // themselves. They have to hand the company over first.
    if (member.roleCode === '0') return forbid()
    const { hasInst, hasGroup, hasDept } = leftBehind(call, member)
    // Picks who takes over one kind of work. If the member has none of it, the choice is ignored
    // and the result is undefined. Otherwise the recipient must be in the same company and must
    // not be the member being removed.
    const successor = (needed: boolean, userId: unknown, what: string) => {
      const heir = memberIn(call, member.entId, id(userId))
      if (needed && (!heir || heir.entUserId === member.entUserId)) return refuse(`请选择${what}的接收方`)
      return needed ? heir?.userId : undefined
    }
    // All three choices are settled before the first write, so a missing recipient leaves
    // everything unchanged.
    const projects = successor(hasInst, request.instUserId, '项目')
    const groups = successor(hasGroup, request.groupUserId, '投标小组')
    const deptHeadUserId = successor(hasDept, request.deptUserId, '部门负责人')

    // Work and departments change hands while the member's record still exists. The current
    // company is settled after the record is gone, so that it is chosen without this membership.
    handOverWork(call, member, { projects, groups })
    // `deptHeadUserId` is undefined only when the member heads no department, and then there is
    // nothing to loop over.
    for (const { deptId } of headed(call, member)) store.departments.patch(deptId, { deptHeadUserId })
    store.joinRequests.removeWhere(each => each.entId === member.entId && each.userId === member.userId && each.stepStatus === 2)
    store.members.remove(member.entUserId)
    if (member.userId) settleCurrentCompany(call, member.userId)
    logOperation(call, administrator, `将成员${member.realName}移出了团队`)
  },

  '/lh-comp/uws/ent_rbac/get_expir_user_list': (call) => {
    const { entId } = memberOf(call)
    const rows = call.store.members.filter(member => member.entId === entId && member.jobStepStatus !== 1)
    return page(rows, call.request, member => show(call, member))
  },

  '/lh-comp/uws/ent_rbac/group/user/change': (call) => {
    const { request } = call
    const administrator = administratorOf(call)
    const groupId = id(request.groupId) || refuse('请选择投标小组')
    const added = ids(request.addUserIdList).map(entUserId => placeIn(call, administrator.entId, entUserId))
    // The request names members by `entUserId`, but groups take user ids. One person without a
    // `userId` refuses the whole request before anybody is added.
    const userIds = added.map(({ userId, realName }) => userId ?? refuse(`${realName}尚未加入，不能添加到投标小组`))
    addToGroup(call, administrator.entId, groupId, userIds)
    logOperation(call, administrator, `将${added.map(member => member.realName).join('、')}添加到投标小组`)
  },
}

/** The member, if the caller may change them: a super administrator may change plain members only. */
function managed(call: SignedIn, entUserId: unknown) {
  // A creator may change everyone, themselves included. A caller with 'root' may change a member
  // with '1000', but not another 'root' and not their own record.
  const administrator = administratorOf(call)
  const member = placeIn(call, administrator.entId, entUserId)
  return administrator.roleCode === 'root' && member.roleCode !== '1000' ? forbid() : { administrator, member }
}

/**
 * The departments that this member heads. Without the test for `userId`, a member who has none
 * would match every department without a head, since both sides would be undefined.
 */
function headed({ store }: Service, { entId, userId }: Stored<Member>) {
  return userId ? store.departments.filter(each => each.entId === entId && each.deptHeadUserId === userId) : []
}

/**
 * Whether the member still holds projects, groups or departments, as `hasInst`, `hasGroup` and
 * `hasDept`.
 */
function leftBehind(service: Service, member: Stored<Member>) {
  return { ...workOf(service, member), hasDept: headed(service, member).length > 0 }
}

/**
 * Builds the row for both lists of members. The nickname falls back to the real name if there is
 * no user with one. A member without a department gets an empty name and an empty `deptList` here,
 * although the picker places them under the root.
 */
function show(service: Service, member: Stored<Member>): MemberRow {
  const { store } = service
  const { entUserId, entId, userId, realName, bindPhone, bindEmail, position, bidRoleCode, jobStepStatus, createTime } = member
  const department = store.departments.get(member.deptId)
  const deptName = department?.deptName ?? ''
  // Looked up once, as the row gives the same time under three names.
  const optTime = lastOperation(service, member)
  return {
    entUserId, userId, realName, bindPhone, bindEmail, position, bidRoleCode, jobStepStatus, createTime, deptName,
    nickName: store.users.get(userId)?.nickName ?? realName,
    headImg: headImage(service, userId),
    deptList: department ? [{ deptId: department.deptId, deptName }] : [],
    dept: deptName,
    roleList: [enterpriseRole(member)],
    inviter: member.inviterUserId ? personIn(service, entId, member.inviterUserId) : undefined,
    optTime,
    updateTime: optTime,
    logTime: optTime,
  }
}
