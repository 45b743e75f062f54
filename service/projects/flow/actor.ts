import type { WorkbenchRole } from '../../companies/records'
import { memberOf } from '../../companies/viewer'
import { found } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { SignedIn } from '../../engine/gateway'
import type { Owner, Project } from '../records'

/** Who acts, and for whom: a member for the current company, or in the personal edition a user alone. */
export interface Actor {
  userId: number
  realName: string
  entId?: number
  role?: WorkbenchRole
}

export function memberActor(call: SignedIn): Actor & { entId: number } {
  const { entId, realName, bidRoleCode } = memberOf(call)
  return { userId: call.viewer.userId, realName, entId, role: bidRoleCode }
}

export function personalActor({ store, viewer }: SignedIn): Actor {
  return { userId: viewer.userId, realName: store.users.get(viewer.userId)!.nickName }
}

export function ownerOf({ entId, userId }: Actor): Owner {
  return entId ? { entId } : { userId }
}

export function isOwn({ entId, userId }: Actor, record: Stored<Owner>): boolean {
  return entId ? record.entId === entId : record.entId === undefined && record.userId === userId
}

export function projectOf({ store }: SignedIn, actor: Actor, instId: unknown): Stored<Project> {
  const project = store.projects.get(instId)
  return found(project && isOwn(actor, project) && project, '项目不存在或已删除')
}
