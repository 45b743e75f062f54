import type { GroupServices } from '@/contract/projects/groups'
import type { InstanceServices } from '@/contract/projects/instance'
import type { ProjectServices } from '@/contract/projects/services'
import type { StartingServices } from '@/contract/projects/starting'
import type { StepServices } from '@/contract/projects/steps'
import type { Handlers } from '../engine/gateway'
import { figures } from './figures'
import { lists } from './lists/lists'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
export type ProjectsUnanswered = keyof (StartingServices & GroupServices & InstanceServices & StepServices)

export const projectHandlers: Handlers<Exclude<keyof ProjectServices, ProjectsUnanswered>> = {
  ...figures,
  ...lists,
}
