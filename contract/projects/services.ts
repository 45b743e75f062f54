/*
 * Merges the six service maps of bid projects into one type, from which a path gives its request
 * and reply.
 */
import type { FigureServices } from './figures'
import type { GroupServices } from './groups'
import type { InstanceServices } from './instance'
import type { ProjectListServices } from './lists'
import type { StartingServices } from './starting'
import type { StepServices } from './steps'

export interface ProjectServices extends FigureServices,
  ProjectListServices,
  StartingServices,
  GroupServices,
  InstanceServices,
  StepServices {}
