/*
 * Manages a company's bid groups and carries them over into projects. A form passes through
 * `read`, which checks it as a whole before anything is stored, and `shown` turns the record back
 * into what pages display. A project takes a copy of its group's name, head, members and steps
 * through `flowOf`; since it is a copy, an edit has to be pushed out afterwards, executors by
 * `reassign` to running projects and the name by `rename` to projects in every state. Each write
 * is logged under the acting manager's name.
 */
import type { BidGroup, BidGroupForm, ExecutorMap, GroupServices } from '@/contract/projects/groups'
import type { ProjectMember } from '@/contract/projects/project'
import { memberIn } from '../../companies/people'
import { bidRoleName } from '../../companies/role-names'
import { forbid, found, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers, Incoming, SignedIn } from '../../engine/gateway'
import { contains, newestFirst, page } from '../../engine/lists'
import { ids, list, record, required, text } from '../../engine/read'
import type { Service } from '../../service'
import { memberActor, type Actor } from '../flow/actor'
import { writeLog } from '../flow/journal'
import { isManager } from '../flow/rights'
import { stepKind, stepKinds } from '../flow/steps'
import { personOf } from '../lists/rows'
import type { BidGroupRecord, Project, Step } from '../records'
import { flowTemplates, templateNodes, type FlowTemplateKind } from './flow-templates'

export const groups: Handlers<keyof GroupServices & `${string}/user_group/${string}`> = {
  '/lh-bidctr/uws/ent/user_group/list': (call) => {
    const { entId } = memberActor(call)
    // The search runs over finished rows rather than records, because the leader's name is only
    // known once `personOf` has looked it up.
    const rows = call.store.bidGroups.filter(group => group.entId === entId).map(group => ({
      groupId: group.groupId,
      groupName: group.groupName,
      groupSummary: group.groupSummary,
      headUser: [personOf(call, group, group.leaderUserId)],
      feFlowTpltName: templateOf(group).tpltName,
      memberNum: group.memberIds.length,
      createTime: group.createTime,
    })).filter(row => [row.groupName, row.groupSummary, row.headUser[0].realName].some(field => contains(field, call.request.searchWord)))
    return page(newestFirst(rows, row => row.createTime), call.request)
  },

  '/lh-bidctr/uws/ent/user_group/detail': call => shown(call, groupOf(call, memberActor(call), call.request.groupId)),

  '/lh-bidctr/uws/ent/user_group/create': (call) => {
    const actor = managerActor(call)
    const group = call.store.bidGroups.put({
      ...read(call, actor.entId, call.request), groupId: call.nextId(), entId: actor.entId, createTime: call.clock.text(),
    })
    writeLog(call, actor.entId, actor.realName, 'BIDFLOW', `创建了投标小组「${group.groupName}」`)
  },

  '/lh-bidctr/uws/ent/user_group/edit': (call) => {
    const actor = managerActor(call)
    // The former executors and template are taken before the patch replaces them; the comparison
    // below needs both sides.
    const { groupId, executors: former, tpltSnsId } = groupOf(call, actor, call.request.groupId)
    const group = call.store.bidGroups.patch(groupId, read(call, actor.entId, call.request))
    // Node and person count as a pair. If a step passes from 7 to 9, the pair with 9 is new and
    // goes to the projects; an unchanged pair isn't sent, so whatever a project holds for that
    // step stays.
    const isNew = ({ node, userId }: Executor) => !former.some(each => each.node === node && each.userId === userId)
    // If the group has got another flow, a step may be missing just because that flow has none. Running projects that have the step keep its executor.
    const freed = group.tpltSnsId === tpltSnsId ? former.filter(({ node }) => !group.executors.some(each => each.node === node)) : []
    // A freed node goes without a `userId`, which `reassign` takes as "nobody".
    reassign(call, groupId, [...group.executors.filter(isNew), ...freed.map(({ node }) => ({ node }))])
    rename(call, group)
    writeLog(call, actor.entId, actor.realName, 'BIDFLOW', `编辑了投标小组「${group.groupName}」`)
  },

  '/lh-bidctr/uws/ent/user_group/remove': (call) => {
    const actor = managerActor(call)
    const { groupId, groupName } = groupOf(call, actor, call.request.groupId)
    // A group in use by a running project is kept and the answer is false, with no log entry.
    // Projects in other states don't hold it back, as they carry their own copy.
    if (call.store.projects.find(project => project.state === 'running' && project.group?.groupId === groupId)) return false
    call.store.bidGroups.remove(groupId)
    writeLog(call, actor.entId, actor.realName, 'BIDFLOW', `删除了投标小组「${groupName}」`)
    return true
  },
}

type Executor = BidGroupRecord['executors'][number]

/**
 * After an edit of their group, running projects get the executors that were newly named for a step, or none where one was
 * taken away, also for steps that are done: a reviewer may return these.
 */
function reassign({ store, clock }: Service, groupId: number, changes: (Pick<Executor, 'node'> & Partial<Executor>)[]): void {
  // Changes name nodes and steps have codes, so they meet through `stepKind`.
  const changeOf = (step: Step) => changes.find(({ node }) => node === stepKind(step.code).node)
  // Gives [9] for a change to 9, and an empty list both for a freed step and for one without a
  // change. That lets the members below be extended from all steps without adding anybody by
  // mistake.
  const named = (step: Step) => [changeOf(step)?.userId ?? []].flat()
  for (const project of store.projects.filter(({ state, group }) => state === 'running' && group?.groupId === groupId)) {
    // A project whose flow has none of the changed steps is left unwritten. In the others members
    // are only added: a replaced executor remains a project member.
    if (!project.steps.some(changeOf)) continue
    store.projects.patch(project.instId, {
      steps: project.steps.map(step => changeOf(step) ? { ...step, executors: named(step), cameTime: clock.text() } : step),
      members: [...new Set([...project.members, ...project.steps.flatMap(named)])],
    })
  }
}

/** Lists are searched by the group's present name, also for projects that are over. */
function rename({ store }: Service, { groupId, groupName }: Stored<BidGroupRecord>): void {
  // Only the name in the project's copy is replaced; `headUserId` stays as it is there, even if
  // the group has a new leader.
  for (const { instId, group } of store.projects.filter(project => project.group?.groupId === groupId))
    if (group!.groupName !== groupName) store.projects.patch(instId, { group: { ...group!, groupName } })
}

/** What a project takes over from its bid group. Of later changes it only follows those of the name and the executors. */
export function flowOf(call: SignedIn, actor: Actor, project: Stored<Project>, groupId: unknown): Partial<Project> {
  const group = groupOf(call, actor, groupId)
  // Steps already done are kept in front and not repeated from the template. With step 10 done and
  // the template 40 to 80, the result is 10, 40, 50, 60, 70, 80, and `start` enters 40, the first
  // one not done. A project without steps simply gets the template's.
  const agreed = project.steps.filter(step => step.status === 20)
  const steps = templateOf(group).steps.filter(code => !agreed.some(step => step.code === code)).map((code): Step => ({
    code,
    status: 0,
    executors: group.executors.filter(({ node }) => node === stepKind(code).node).map(({ userId }) => userId),
  }))
  return {
    group: { groupId: group.groupId, groupName: group.groupName, headUserId: group.leaderUserId },
    members: group.memberIds,
    steps: [...agreed, ...steps],
  }
}

export function projectMember(service: Service, entId: number, userId: number): ProjectMember {
  const role = memberIn(service, entId, userId)?.bidRoleCode
  return { ...personOf(service, { entId }, userId), bidRoleName: bidRoleName(service.store.companies.get(entId)!, role) ?? '' }
}

/**
 * Creating, editing and removing pass through here; the list and the detail ask only for
 * membership.
 */
function managerActor(call: SignedIn) {
  const actor = memberActor(call)
  return isManager(actor) ? actor : forbid()
}

function groupOf({ store }: SignedIn, { entId }: Actor, groupId: unknown): Stored<BidGroupRecord> {
  const group = store.bidGroups.get(groupId)
  // A group of another company gets the same answer as one that doesn't exist.
  return found(group?.entId === entId && group, '投标小组不存在或已删除')
}

function templateOf({ tpltSnsId }: Stored<BidGroupRecord>): FlowTemplateKind {
  // The assertion rests on `read`, which stores only ids found in `flowTemplates`. Dropping a
  // template from that list would break the groups that use it.
  return flowTemplates.find(template => template.tpltSnsId === tpltSnsId)!
}

type GroupFields = Omit<BidGroupRecord, 'groupId' | 'entId' | 'createTime'>

function read(service: Service, entId: number, form: Incoming<BidGroupForm>): GroupFields {
  const leaderUserId = memberOfKey(service, entId, form.leaderUserKey)
  // The leader is a member even if the form doesn't list them, and the set keeps them from
  // appearing twice.
  const memberIds = [...new Set([...ids(form.groupUserKeyList).map(key => memberOfKey(service, entId, key)), leaderUserId])]
  const template = found(flowTemplates.find(each => String(each.tpltSnsId) === text(form.flowTpltSnsId)), '请选择投标流程')
  const nodes = stepKinds.filter(kind => template.steps.includes(kind.code))

  const executors = Object.entries(record(form.flowNodeClaimUsersMap)).flatMap(([node, people]) => {
    // One executor per step: further people in the list are ignored.
    const [person] = list(people)
    // Entries without a person or for a node outside the chosen flow are skipped, not refused, so
    // leftovers of another flow do no harm.
    if (!person || !nodes.some(kind => kind.node === node)) return []
    // Looked up among the members gathered above, so the leader qualifies too.
    const userId = memberIds.find(each => String(each) === text(record(person).userId))
    return { node, userId: userId ?? refuse('执行人须为小组成员') }
  })
  // Steps 30 and 60 are open to managers and may stay without an executor; any other step of the
  // flow needs one. The first gap is the one reported.
  const missing = nodes.find(kind => !kind.open && !executors.some(({ node }) => node === kind.node))
  if (missing) refuse(`请为「${missing.name}」选择执行人`)

  return {
    groupName: required(form.groupName, '投标小组名称', 100), groupSummary: text(form.groupSummary, 1000),
    leaderUserId, memberIds, tpltSnsId: template.tpltSnsId, executors,
  }
}

/** Requests name people by the company's id, "_" and their own id. */
function memberOfKey(service: Service, entId: number, key: unknown): number {
  // "12_7" is looked up as "7". The company part of the key is not used; the lookup is in the
  // caller's company.
  return found(memberIn(service, entId, text(key).split('_').at(-1))?.userId, '所选人员已不在本企业，请重新选择')
}

function shown(service: Service, group: Stored<BidGroupRecord>): BidGroup {
  const { groupId, entId, groupName, groupSummary, leaderUserId, memberIds, tpltSnsId } = group
  const leader = personOf(service, group, leaderUserId)
  const template = templateOf(group)
  const executors: ExecutorMap = {}
  // The key is built in the form that `memberOfKey` takes apart.
  for (const { node, userId } of group.executors) executors[node] = [{ ...personOf(service, group, userId), userKey: `${entId}_${userId}` }]
  return {
    groupId, groupName, groupSummary, leaderUserId,
    leaderUserName: leader.realName,
    leaderUserAvator: leader.avatar,
    feFlowTpltSnsId: tpltSnsId,
    feFlowTpltName: template.tpltName,
    groupUserList: memberIds.map(userId => projectMember(service, entId, userId)),
    feTpltNodeList: templateNodes(service, entId, template),
    flowNodeClaimUsersMap: executors,
  }
}
