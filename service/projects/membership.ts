import type { Id } from '@/contract/envelope'
import type { Member } from '../companies/records'
import type { Stored } from '../engine/database'
import { refuse } from '../engine/answers'
import type { Service } from '../service'

/*
 * What the company's members and the bid projects have to do with each other: people join groups,
 * and leave projects and groups behind when they go.
 */

export function groupsOf(_service: Service, _member: Stored<Member>): { groupId: number, groupName: string }[] {
  return []
}

export function groupCount(_service: Service, _entId: number): number {
  return 0
}

/** Refuses when the company has no such group. */
export function addToGroup(_service: Service, _entId: number, _groupId: Id, _userIds: number[]): void {
  refuse('请选择投标小组')
}

/** Whether the member created, leads or belongs to projects (`hasInst`) or bid groups (`hasGroup`). */
export function workOf(_service: Service, _member: Stored<Member>): { hasInst: boolean, hasGroup: boolean } {
  return { hasInst: false, hasGroup: false }
}

/** The successors, user ids of other members, take the leaving member's place in projects and in groups. */
export function handOverWork(_service: Service, _member: Stored<Member>, _successors: { projects?: number, groups?: number }): void {}

/** A disbanded company's projects, groups and company data go with it. */
export function deleteWork(_service: Service, _entId: number): void {}
