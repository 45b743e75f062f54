import type { DocumentServices } from '@/contract/documents/services'
import type { Handlers } from '../engine/gateway'

export const documentHandlers: Handlers<keyof DocumentServices> = {}
