import type { AccountServices } from './accounts/services'
import type { BidDataServices } from './bid-data/services'
import type { CompanyServices } from './companies/services'
import type { DocumentServices } from './documents/services'
import type { PlatformServices } from './platform/services'
import type { ProjectServices } from './projects/services'
import type { TenderServices } from './tenders/services'

/** Every path of the gateway with its request and its reply, put together from the areas. */
export interface Services extends AccountServices,
  CompanyServices,
  PlatformServices,
  TenderServices,
  ProjectServices,
  DocumentServices,
  BidDataServices {}

export type ServicePath = keyof Services

/** What a caller sends; the request layer packs it into the envelope. */
export type RequestOf<P extends ServicePath> = Services[P]['request']

/** `data` of the answer. */
export type ReplyOf<P extends ServicePath> = Services[P]['reply']
