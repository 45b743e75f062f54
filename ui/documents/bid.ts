import type { Id } from '@/contract/envelope'
import type { Edition } from '@/contract/platform/profile'

/** The bid whose documents are made. A page passes it to its parts, since the current route may be another tab's. */
export interface Bid {
  instId: Id
  edition: Edition
  /** In the personal edition, the data folder of the bidding company. Without it, the user's own company bids with its own records. */
  entId?: Id
}
