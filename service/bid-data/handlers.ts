import type { BidDataServices } from '@/contract/bid-data/services'
import type { Handlers } from '../engine/gateway'

export const bidDataHandlers: Handlers<keyof BidDataServices> = {}
