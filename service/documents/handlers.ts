/*
 * Merges two handler tables into one; under a shared name, the one from `templates` wins.
 */
import type { DocumentServices } from '@/contract/documents/services'
import type { Handlers } from '../engine/gateway'
import { editing } from './editing'
import { templates } from './templates'

export const documentHandlers: Handlers<keyof DocumentServices> = {
  ...editing,
  ...templates,
}
