import type { TenderServices } from '@/contract/tenders/services'
import type { Handlers } from '../engine/gateway'

export const tenderHandlers: Handlers<keyof TenderServices> = {}
