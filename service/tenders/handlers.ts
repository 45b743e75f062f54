import type { TenderServices } from '@/contract/tenders/services'
import type { Handlers } from '../engine/gateway'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
export type TendersUnanswered = keyof TenderServices

export const tenderHandlers: Handlers<Exclude<keyof TenderServices, TendersUnanswered>> = {}
