import type { ProjectServices } from '@/contract/projects/services'
import type { Handlers } from '../engine/gateway'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
export type ProjectsUnanswered = keyof ProjectServices

export const projectHandlers: Handlers<Exclude<keyof ProjectServices, ProjectsUnanswered>> = {}
