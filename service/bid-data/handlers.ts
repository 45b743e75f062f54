import type { BidDataServices } from '@/contract/bid-data/services'
import type { Handlers } from '../engine/gateway'
import { achievements } from './achievements'
import { certificates } from './certificates'
import { enterprise } from './enterprise'
import { finance } from './finance'
import { folders } from './folders'
import { certificatesOfPersons } from './person-certificates'
import { personnel } from './personnel'
import { uploads } from './uploads'

export const bidDataHandlers: Handlers<keyof BidDataServices> = {
  ...folders,
  ...enterprise,
  ...personnel,
  ...certificatesOfPersons,
  ...certificates,
  ...achievements,
  ...finance,
  ...uploads,
}
