/*
 * Decides who may act on a project, through predicates that read the project and the actor and
 * change nothing. The rules of the flow use them as their `who`, and `ruleFor` asks them only once
 * the project stands at a fitting place. What an actor may do thus follows from role, from the
 * project's state and from the executors and finisher kept in its steps.
 */
import type { StepCode } from '@/contract/projects/project'
import type { Stored } from '../../engine/database'
import type { Project } from '../records'
import type { Actor } from './actor'
import { currentStep, stepKind, stepOf } from './steps'

export type Right = (project: Stored<Project>, actor: Actor) => boolean

export const isManager = ({ role }: Actor): boolean => role === '0' || role === 'root' || role === '1000'

export const manager: Right = (_project, actor) => isManager(actor)

/** May do what the project waits for. */
export const handler: Right = (project, actor) => {
  if (!actor.entId) return project.state === 'collected' || project.state === 'running'
  if (project.state === 'collected') return actor.role !== undefined
  if (project.state === 'proposed' || project.state === 'approved') return isManager(actor)
  if (project.state !== 'running') return false
  const { executors = [] } = currentStep(project) ?? {}
  // With nobody named, steps 30 and 60 fall to any bid manager, while an unassigned step 40 is
  // open to nobody by this rule.
  return executors.includes(actor.userId) || (executors.length === 0 && !!stepKind(project.step).open && isManager(actor))
}

/** May change the members and end the project. */
export const steward: Right = (project, actor) =>
  ['proposed', 'approved', 'running'].includes(project.state)
  && (isManager(actor) || project.group?.headUserId === actor.userId)

/**
 * A reopened step has lost its `finishedBy`, so nobody passes here until it is finished again.
 */
export const finisher = (code: StepCode): Right => (project, actor) => stepOf(project, code)?.finishedBy === actor.userId

/** May open the project's pages from a list. */
export const onlooker: Right = (project, actor) =>
  !actor.entId || isManager(actor) || project.creatorId === actor.userId || project.members.includes(actor.userId)
  || project.steps.some(({ executors, finishedBy }) => [finishedBy, ...executors].includes(actor.userId))
