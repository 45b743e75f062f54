import type { Id } from '@/contract/envelope'
import type { Member } from '../companies/records'
import { found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Service } from '../service'
import type { BidGroupRecord, Project } from './records'

/*
 * What the company's members and the bid projects have to do with each other: people join groups,
 * and leave projects and groups behind when they go.
 */

export function groupsOf(service: Service, { entId, userId }: Stored<Member>): { groupId: number, groupName: string }[] {
  return memberGroups(service, entId, userId).map(({ groupId, groupName }) => ({ groupId, groupName }))
}

export function groupCount({ store }: Service, entId: number): number {
  return store.bidGroups.filter(group => group.entId === entId).length
}

/** Refuses when the company has no such group. */
export function addToGroup({ store }: Service, entId: number, groupId: Id, userIds: number[]): void {
  const group = store.bidGroups.get(groupId)
  const { memberIds } = found(group?.entId === entId && group, '请选择投标小组')
  store.bidGroups.patch(groupId, { memberIds: unique([...memberIds, ...userIds]) })
}

/** Whether the member created, leads or belongs to projects (`hasInst`) or bid groups (`hasGroup`). */
export function workOf(service: Service, { entId, userId }: Stored<Member>): { hasInst: boolean, hasGroup: boolean } {
  return {
    hasInst: memberProjects(service, entId, userId).length > 0,
    hasGroup: memberGroups(service, entId, userId).length > 0,
  }
}

/** The successors, user ids of other members, take the leaving member's place in projects and in groups. */
export function handOverWork(service: Service, member: Stored<Member>, successors: { projects?: number, groups?: number }): void {
  const takenOverBy = (successor: number) => (id: number) => id === member.userId ? successor : id
  if (successors.projects) handOverProjects(service, member, takenOverBy(successors.projects))
  if (successors.groups) handOverGroups(service, member, takenOverBy(successors.groups))
}

function handOverProjects(service: Service, { entId, userId }: Stored<Member>, swap: (id: number) => number) {
  for (const project of memberProjects(service, entId, userId)) {
    service.store.projects.put({
      ...project,
      creatorId: swap(project.creatorId),
      group: project.group && { ...project.group, headUserId: swap(project.group.headUserId) },
      members: unique(project.members.map(swap)),
      steps: project.steps.map(step => step.executors.includes(userId!)
        ? { ...step, executors: unique(step.executors.map(swap)), cameTime: service.clock.text() }
        : step),
    })
  }
}

function handOverGroups(service: Service, { entId, userId }: Stored<Member>, swap: (id: number) => number) {
  for (const group of memberGroups(service, entId, userId)) {
    service.store.bidGroups.put({
      ...group,
      leaderUserId: swap(group.leaderUserId),
      memberIds: unique(group.memberIds.map(swap)),
      executors: group.executors.map(each => ({ ...each, userId: swap(each.userId) })),
    })
  }
}

/** Deletes what hangs on a disbanded company's projects. The projects themselves go with the other records that name the company. */
export function deleteProjectWork({ store }: Service, entId: number): void {
  const gone = new Set(store.projects.filter(project => project.entId === entId).map(project => project.instId))
  const ofGone = ({ instId }: { instId: number }) => gone.has(instId)
  const splits = new Set(store.splitDocuments.filter(ofGone).map(split => split.id))
  store.documentVersions.removeWhere(version => splits.has(version.splitId))
  store.splitDocuments.removeWhere(ofGone)
  store.bidDocuments.removeWhere(ofGone)
  store.dynamics.removeWhere(ofGone)
}

const putAway = ['deleted', 'terminated', 'archived']

/** The live projects that the member created, heads, belongs to or has steps in. */
function memberProjects({ store }: Service, entId: number, userId: number | undefined): Stored<Project>[] {
  if (!userId) return []
  return store.projects.filter(project => project.entId === entId && !putAway.includes(project.state) && (
    project.creatorId === userId || project.group?.headUserId === userId || project.members.includes(userId)
    || project.steps.some(step => step.executors.includes(userId))))
}

function memberGroups({ store }: Service, entId: number, userId: number | undefined): Stored<BidGroupRecord>[] {
  return userId ? store.bidGroups.filter(group => group.entId === entId && group.memberIds.includes(userId)) : []
}

const unique = (ids: number[]) => [...new Set(ids)]
