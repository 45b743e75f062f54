/*
 * Joins the editing and template calls into one map.
 */
import type { EditingServices } from './editing'
import type { TemplateServices } from './templates'

export interface DocumentServices extends EditingServices, TemplateServices {}
