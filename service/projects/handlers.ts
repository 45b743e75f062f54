import type { ProjectServices } from '@/contract/projects/services'
import type { Handlers } from '../engine/gateway'

export const projectHandlers: Handlers<keyof ProjectServices> = {}
