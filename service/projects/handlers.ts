/*
 * Joins the handler maps of the project area into one table for the gateway's `Handlers` type.
 * Were a key present in two maps, the one spread later would win.
 */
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

export const projectHandlers: Handlers<keyof ProjectServices> = {
  ...figures,
  ...lists,
  ...starting,
  ...flowTemplateHandlers,
  ...groups,
  ...instance,
  ...projectFiles,
  ...stepPages,
}
