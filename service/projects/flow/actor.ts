/*
 * Settles on whose behalf a request acts and which records belong to that side. `memberActor` and
 * `personalActor` leave the choice of edition to the caller, whereas `actorOn` takes it from the
 * project. From then on `entId` decides: with it, ownership goes by company, without it by user.
 */
import { memberIn } from '../../companies/people'
import type { Member, WorkbenchRole } from '../../companies/records'
import { memberOf } from '../../companies/viewer'
import { found } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { SignedIn } from '../../engine/gateway'
import type { Service } from '../../service'
import type { Owner, Project } from '../records'

/** Who acts, and for whom: a member for the current company, or in the personal edition a user alone. */
export interface Actor {
  userId: number
  realName: string
  entId?: number
  role?: WorkbenchRole
}

export type ActorOf = (call: SignedIn) => Actor

export function memberActor(call: SignedIn): Actor & { entId: number } {
  return memberAsActor(memberOf(call), call.viewer.userId)
}

export function personalActor(call: SignedIn): Actor {
  return userAsActor(call, call.viewer.userId)
}

/** The user as an actor on a project, whichever edition it belongs to; nothing for a stranger. */
export function actorOn(service: Service, project: Stored<Project>, userId: number): Actor | undefined {
  // A company project is not open to its user on the strength of `userId` alone; that takes a
  // membership, looked up below.
  if (!project.entId) return project.userId === userId ? userAsActor(service, userId) : undefined
  const member = memberIn(service, project.entId, userId)
  return member && memberAsActor(member, userId)
}

function memberAsActor({ entId, realName, bidRoleCode }: Stored<Member>, userId: number) {
  return { userId, realName, entId, role: bidRoleCode }
}

function userAsActor({ store }: Service, userId: number): Actor {
  return { userId, realName: store.users.get(userId)!.nickName }
}

export function ownerOf({ entId, userId }: Actor): Owner {
  return entId ? { entId } : { userId }
}

export function isOwn({ entId, userId }: Actor, record: Stored<Owner>): boolean {
  // The check for a missing `entId` keeps a user's company records out of the personal edition.
  return entId ? record.entId === entId : record.entId === undefined && record.userId === userId
}

export function projectOf({ store }: SignedIn, actor: Actor, instId: unknown): Stored<Project> {
  const project = store.projects.get(instId)
  // A project of somebody else is refused in the same words as one that does not exist.
  return found(project && isOwn(actor, project) && project, '项目不存在或已删除')
}
