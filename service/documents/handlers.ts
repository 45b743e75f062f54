import type { DocumentServices } from '@/contract/documents/services'
import type { Handlers } from '../engine/gateway'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
export type DocumentsUnanswered = keyof DocumentServices

export const documentHandlers: Handlers<Exclude<keyof DocumentServices, DocumentsUnanswered>> = {}
