import type { ServicePath } from '@/contract/services'
import { accountHandlers } from './accounts/handlers'
import { bidDataHandlers } from './bid-data/handlers'
import { companyHandlers } from './companies/handlers'
import { documentHandlers } from './documents/handlers'
import type { Handlers } from './engine/gateway'
import { platformHandlers } from './platform/handlers'
import { projectHandlers } from './projects/handlers'
import { tenderHandlers } from './tenders/handlers'

/** If a path that the client can call is missing here, this does not compile. */
export const handlers: Handlers<ServicePath> = {
  ...accountHandlers,
  ...companyHandlers,
  ...platformHandlers,
  ...tenderHandlers,
  ...projectHandlers,
  ...documentHandlers,
  ...bidDataHandlers,
}
