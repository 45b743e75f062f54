/*
 * Carries changes in a company's staff or existence over to its projects and bid groups. The
 * finders select records by company and member, and the handovers rewrite what they find,
 * replacing one user id by another wherever it stands for a duty. Projects hold copies of group
 * data, so both handovers are needed to replace a member in both places. Removal works from ids
 * collected before the first deletion.
 */
import { found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Service } from '../service'
import type { BidGroupRecord, Project } from './records'

/*
 * What changes in a company mean for its projects and bid groups.
 */

type Records = Pick<Service, 'store'>

/**
 * A finished project is not among these, so it still changes hands: it may yet be archived.
 */
const putAway = ['deleted', 'terminated', 'archived']

/** The live projects that a member created, heads, belongs to or has steps in. */
export function projectsOfMember({ store }: Records, entId: number, userId: number): Stored<Project>[] {
  return store.projects.filter(project => project.entId === entId && !putAway.includes(project.state) && (
    project.creatorId === userId || project.group?.headUserId === userId || project.members.includes(userId)
    || project.steps.some(step => step.executors.includes(userId))))
}

export function groupsOfMember({ store }: Records, entId: number, userId: number): Stored<BidGroupRecord>[] {
  // Leaders and executors are found too, since `read` in the groups takes both from the members.
  return store.bidGroups.filter(group => group.entId === entId && group.memberIds.includes(userId))
}

export function groupsOfCompany({ store }: Records, entId: number): Stored<BidGroupRecord>[] {
  return store.bidGroups.filter(group => group.entId === entId)
}

/** The successor takes the member's place as creator, head, executor and project member. */
export function handOverProjects(service: Records, entId: number, userId: number, successorId: number): void {
  // `finishedBy` is not swapped. The record of who did a step stays true, and the successor can't
  // take back a step the member finished.
  const swap = (id: number) => id === userId ? successorId : id
  for (const project of projectsOfMember(service, entId, userId)) {
    // If 7 hands over to 9 and a step has executors 7 and 9, the swap gives 9 twice and `unique`
    // leaves one.
    service.store.projects.put({
      ...project,
      creatorId: swap(project.creatorId),
      group: project.group && { ...project.group, headUserId: swap(project.group.headUserId) },
      members: unique(project.members.map(swap)),
      steps: project.steps.map(step => ({ ...step, executors: unique(step.executors.map(swap)) })),
    })
  }
}

/** The successor takes the member's place as leader, member and executor. */
export function handOverGroups(service: Records, entId: number, userId: number, successorId: number): void {
  const swap = (id: number) => id === userId ? successorId : id
  for (const group of groupsOfMember(service, entId, userId)) {
    // Executors need no `unique`: each entry belongs to a node, and the successor may hold
    // several.
    service.store.bidGroups.put({
      ...group,
      leaderUserId: swap(group.leaderUserId),
      memberIds: unique(group.memberIds.map(swap)),
      executors: group.executors.map(each => ({ ...each, userId: swap(each.userId) })),
    })
  }
}

export function addToGroup({ store }: Records, entId: number, groupId: unknown, userIds: number[]): void {
  const group = store.bidGroups.get(groupId)
  // Refuses before anything is written if the group is missing or belongs to another company.
  const { memberIds } = found(group?.entId === entId && group, '投标小组不存在或已删除')
  store.bidGroups.patch(groupId, { memberIds: unique([...memberIds, ...userIds]) })
}

/** A disbanded company leaves nothing behind. */
export function removeCompanyProjects({ store }: Records, entId: number): void {
  // The ids are fixed here, so later removals don't depend on the projects still being stored.
  const gone = new Set(store.projects.filter(project => project.entId === entId).map(project => project.instId))
  const ofGone = ({ instId }: { instId: number }) => gone.has(instId)
  // Versions know only their split, so the split ids must be gathered before the splits are
  // removed; afterwards nothing would lead to the versions.
  const splits = new Set(store.splitDocuments.filter(ofGone).map(split => split.id))
  store.documentVersions.removeWhere(version => splits.has(version.splitId))
  store.splitDocuments.removeWhere(ofGone)
  store.bidDocuments.removeWhere(ofGone)
  store.projectFiles.removeWhere(ofGone)
  store.dynamics.removeWhere(ofGone)
  store.projects.removeWhere(ofGone)
  store.bidGroups.removeWhere(group => group.entId === entId)
  store.bidLogs.removeWhere(entry => entry.entId === entId)
}

/**
 * Keeps the first occurrence and the order, which matters for executors: `approve` records the
 * first one as the finisher.
 */
const unique = (ids: number[]) => [...new Set(ids)]
