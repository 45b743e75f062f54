import type { ProjectServices } from '@/contract/projects/services'
import type { Handlers } from '../engine/gateway'
import { figures } from './figures'
import { projectFiles } from './files'
import { flowTemplateHandlers } from './groups/flow-templates'
import { groups } from './groups/groups'
import { instance } from './instance'
import { lists } from './lists/lists'
import { starting } from './starting'
import { stepPages } from './step-pages'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
export type ProjectsUnanswered = '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/update/inst/ent'

export const projectHandlers: Handlers<Exclude<keyof ProjectServices, ProjectsUnanswered>> = {
  ...figures,
  ...lists,
  ...starting,
  ...flowTemplateHandlers,
  ...groups,
  ...instance,
  ...projectFiles,
  ...stepPages,
}
