/*
 * Filters the service's stored projects down to those that a sample account may handle at one
 * step, by the flow's own actor and rights functions.
 */
import type { StepCode } from '@/contract/projects/project'
import type { Stored } from '@/service/engine/database'
import { actorOn } from '@/service/projects/flow/actor'
import { handler } from '@/service/projects/flow/rights'
import type { Project } from '@/service/projects/records'
import { sampleUser, type SampleAccount } from '@/service/samples/people'
import type { Service } from '@/service/service'
import { VERSION_ENT } from '@/ui/core/constants/editions'

/** The projects that wait for the account at that step, in the edition that it used last. */
export function tasksOf(service: Service, who: SampleAccount, step: StepCode): Stored<Project>[] {
  // An entId counts just as present or absent here: under VERSION_ENT a project must have one, in
  // another edition none.
  const { userId, useVersionType } = sampleUser(service, who)
  return service.store.projects.filter((project) => {
    const actor = actorOn(service, project, userId)
    return project.step === step && !!project.entId === (useVersionType === VERSION_ENT) && !!actor && handler(project, actor)
  })
}
