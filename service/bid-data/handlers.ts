import type { BidDataServices } from '@/contract/bid-data/services'
import type { Handlers } from '../engine/gateway'

/** Paths that the client can call and that get "unknown path" for now. The list only shrinks. */
export type BidDataUnanswered = keyof BidDataServices

export const bidDataHandlers: Handlers<Exclude<keyof BidDataServices, BidDataUnanswered>> = {}
