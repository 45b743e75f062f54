import type { StepCode } from '@/contract/projects/project'
import type { Stored } from '../../engine/database'
import type { Service } from '../../service'
import type { LogEntry, Project } from '../records'
import type { Actor } from './actor'

/** Tells the project's followers what happened, and in a company writes it into the operation log, too. */
export function journal(service: Service, actor: Actor, project: Stored<Project>, step: StepCode, opContent: string, comment?: string): void {
  tell(service, actor, project, step, opContent, comment)
  if (actor.entId) writeLog(service, actor.entId, actor.realName, 'BIDFLOW', `${opContent}「${project.projName}」`)
}

export function tell(
  { store, clock, nextId }: Service, { userId, realName }: Actor, { instId }: Stored<Project>, step: StepCode, opContent: string, comment?: string,
): void {
  store.dynamics.put({
    dynamicId: nextId(), instId, step, userId, realName, opContent, comment: comment || undefined, createTime: clock.text(),
  })
}

/** A line of the company's operation log. `optName` names the record that was changed. */
export function writeLog(
  { store, clock, nextId }: Service, entId: number, optUserName: string, logType: LogEntry['logType'], optDesc: string, optName = '',
): void {
  store.bidLogs.put({ logId: nextId(), entId, logType, optUserName, optDesc, optName, dataCtime: clock.text() })
}
