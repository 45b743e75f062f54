import type { Id } from '@/contract/envelope'
import type { Edition } from '@/contract/platform/profile'

/** Whose documents are made. A page hands it down to all its parts: the route tells of the tab on display. */
export interface Bid {
  instId: Id
  edition: Edition
  /** The data folder of a personal user's bidding company. Without one, paths and records are those of the own company. */
  entId?: Id
}
