import type { Stored } from '../engine/database'
import type { Service } from '../service'
import type { Project } from './records'

/**
 * The tender sections that already have a live project: the current company's, or in the personal edition the
 * user's own.
 */
export function takenSections({ store }: Pick<Service, 'store'>, userId: number): Set<number> {
  const user = store.users.get(userId)
  const entId = user?.useVersionType === 2 ? user.currentEntId : undefined
  return sectionsOf({ store }, entId ? { entId } : { userId })
}

export function sectionsOf({ store }: Pick<Service, 'store'>, owner: { entId?: number, userId?: number }): Set<number> {
  return new Set(store.projects
    .filter(project => project.entId === owner.entId && project.userId === owner.userId && isBegun(project))
    .map(project => project.projSecId))
}

/** A personal project that was archived before its bid was ever put together counts as ended. */
export function isBegun({ state, entId, attachments }: Stored<Project>): boolean {
  return state !== 'deleted' && state !== 'terminated' && (state !== 'archived' || !!entId || !!attachments[50])
}
