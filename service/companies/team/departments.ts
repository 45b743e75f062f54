/*
 * Keeps the tree of departments of a company and builds the trees and lists from which people are
 * picked. A company has one department without a parent, the root, and the others hang below it by
 * `parentId`. Members point to a department by `deptId`, and one without it counts as belonging to
 * the root. Handlers find departments through `departmentsOf`, `rootOf` and `departmentIn`, which
 * keep to one company, and the last two also serve the handling of members.
 */
import type { DepartmentServices, OrgTreeNode } from '@/contract/companies/departments'
import { headImage } from '../../accounts/users'
import { found, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers } from '../../engine/gateway'
import { contains } from '../../engine/lists'
import { id, number, required } from '../../engine/read'
import type { Service } from '../../service'
import { logOperation } from '../operation-log'
import { memberIn, nameIn } from '../people'
import type { DepartmentRecord, Member } from '../records'
import { administratorOf, memberOf } from '../viewer'

type Department = Stored<DepartmentRecord>
/** A member who has signed in. */
export type ActiveMember = Stored<Member> & { userId: number }

export const departments: Handlers<keyof DepartmentServices> = {
  '/lh-comp/uws/ent_rbac/ent/dept/mgr/list': (call) => {
    const { entId } = memberOf(call)
    const members = call.store.members.filter(member => member.entId === entId)
    // The root shows the number of all members, any other department only those placed directly in
    // it. With ten members, three of them in department 7, the root shows 10 and department 7
    // shows 3, whatever its sub-departments hold.
    return departmentsOf(call, entId).filter(each => contains(each.deptName, call.request.deptName)).map(each => ({
      deptId: each.deptId,
      parentId: each.parentId,
      deptName: each.deptName,
      deptUserNum: each.parentId ? members.filter(member => member.deptId === each.deptId).length : members.length,
      deptHeadUserId: each.deptHeadUserId,
      deptHeadNickname: each.deptHeadUserId ? nameIn(call, entId, each.deptHeadUserId) : '',
      sortNum: each.sortNum,
    }))
  },

  '/lh-comp/uws/ent_rbac/ent/dept/mgr/add': (call) => {
    const { request, store, nextId } = call
    const administrator = administratorOf(call)
    const { entId } = administrator
    const deptName = required(request.deptName, '部门名称', 50)
    // Names are unique in the whole company, not just among departments with the same parent.
    if (departmentsOf(call, entId).some(each => each.deptName === deptName)) return refuse('该部门已存在')
    const head = id(request.deptHeadUserId)
    // Without a parent in the request the department goes directly below the root. A given parent
    // must belong to the same company, and a given head must still be a member of it; either
    // failure stops the request before the record is stored.
    store.departments.put({
      deptId: nextId(), entId, deptName,
      parentId: id(request.parentId) ? departmentIn(call, entId, request.parentId).deptId : rootOf(call, entId).deptId,
      deptHeadUserId: head ? found(memberIn(call, entId, head), '所选人员已不在本企业，请重新选择').userId : undefined,
      sortNum: number(request.sortNum),
    })
    logOperation(call, administrator, `新建了部门「${deptName}」`)
    return '新建成功'
  },

  '/lh-comp/uws/ent_rbac/ent/dept/mgr/del': (call) => {
    const { request, store } = call
    const administrator = administratorOf(call)
    const { deptId, parentId, deptName } = departmentIn(call, administrator.entId, request.deptId)
    // The root must stay, because `rootOf` fails for a company without one, and with it the picker
    // and the list of members.
    if (!parentId) return refuse('不能删除根部门')
    // Departments and members refer to a department by its id, so both must be gone before it is
    // removed, or they would point to nothing and drop out of the picker's tree.
    if (store.departments.find(each => each.parentId === deptId)) return refuse('请先删除所有子部门再进行删除部门操作')
    if (store.members.find(member => member.deptId === deptId)) return refuse('请先迁移或删除部门内成员后再进行删除部门操作')
    store.departments.remove(deptId)
    logOperation(call, administrator, `删除了部门「${deptName}」`)
  },

  '/lh-comp/uws/ent_rbac/ent/dept/move/user': (call) => {
    const { request, store } = call
    const administrator = administratorOf(call)
    const source = departmentIn(call, administrator.entId, request.sourceDeptId)
    // Asked separately so that a missing choice gets its own message rather than the one for a
    // deleted department.
    if (!id(request.targetDeptId)) return refuse('请选择目标部门')
    const target = departmentIn(call, administrator.entId, request.targetDeptId)
    if (source.deptId === target.deptId) return refuse('目标部门不能与原部门相同')
    // Moves only those placed directly in the source; its sub-departments keep their people and
    // their place in the tree.
    for (const { entUserId } of store.members.filter(member => member.deptId === source.deptId))
      store.members.patch(entUserId, { deptId: target.deptId })
    logOperation(call, administrator, `将「${source.deptName}」的成员迁移到「${target.deptName}」`)
  },

  '/lh-comp/uws/ent/notice/select_user': (call) => {
    const { entId } = memberOf(call, call.request.entId)
    const all = departmentsOf(call, entId)
    const root = rootOf(call, entId)
    const people = activeMembers(call, entId)
    // Builds a department with everything below it by calling itself for each child,
    // sub-departments before people. It ends because a department's parent is fixed when it is
    // created and must exist by then, so no circle can form. Someone without a `deptId` appears
    // directly under the root.
    const node = (department: Department): OrgTreeNode => ({
      ...departmentNode(department),
      children: [
        ...all.filter(each => each.parentId === department.deptId).map(node),
        ...people.filter(member => (member.deptId ?? root.deptId) === department.deptId).map(member => memberNode(call, member)),
      ],
    })
    return node(root)
  },

  '/lh-comp/uws/ent/notice/ent_user_list': (call) => {
    const { entId } = memberOf(call, call.request.entId)
    const people = activeMembers(call, entId).filter(member => contains(member.realName, call.request.nickName))
    return { list: people.map(member => memberNode(call, member)) }
  },
}

/** The root first, the others in the order that users have given them. */
function departmentsOf({ store }: Service, entId: number): Department[] {
  // Departments without a `sortNum` go last. Two of them give Infinity - Infinity, which is NaN,
  // so the `|| 0` makes them equal and leaves them in stored order. Numbers 2, none and 1 thus
  // come out as root, 1, 2, none.
  const place = ({ parentId, sortNum = Infinity }: Department) => (parentId ? sortNum : -Infinity)
  return store.departments.filter(each => each.entId === entId).sort((a, b) => place(a) - place(b) || 0)
}

export function rootOf({ store }: Service, entId: number): Department {
  return found(store.departments.find(each => each.entId === entId && !each.parentId))
}

/**
 * Looks a department up by an id from a request. One that belongs to another company gets the same
 * answer as one that does not exist, so ids from outside reveal nothing.
 */
export function departmentIn({ store }: Service, entId: number, deptId: unknown): Department {
  const department = store.departments.get(id(deptId))
  return found(department?.entId === entId && department, '部门不存在或已删除')
}

/**
 * Leaves out members who were added but have no `userId` yet. The copy repeats `userId` so that
 * its type becomes a plain number.
 */
export function activeMembers({ store }: Service, entId: number): ActiveMember[] {
  return store.members.filter(member => member.entId === entId).flatMap(member => (member.userId ? [{ ...member, userId: member.userId }] : []))
}

export function departmentNode({ deptId, deptName }: Department): OrgTreeNode {
  return { id: deptId, label: deptName }
}

/** The picker tells members from departments by their `userDeptId`. */
export function memberNode(service: Service, { entId, userId, realName, deptId }: ActiveMember): OrgTreeNode {
  // The node's `id` is the user's id, not the `entUserId` of the membership. `userDeptId` is
  // filled even for members without a department, as the picker depends on it.
  return { id: userId, label: realName, headUrl: headImage(service, userId), userDeptId: deptId ?? rootOf(service, entId).deptId }
}
