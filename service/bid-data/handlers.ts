/*
 * Joins the route maps of all parts of the bid data into the one map that the service offers.
 */
import type { BidDataServices } from '@/contract/bid-data/services'
import type { Handlers } from '../engine/gateway'
import { achievements } from './families/achievements'
import { certificates } from './families/certificates'
import { enterprise } from './families/enterprise'
import { finance } from './families/finance'
import { certificatesOfPersons } from './families/person-certificates'
import { personnel } from './families/personnel'
import { folders } from './folders'
import { uploads } from './uploads'

/**
 * A path that occurs in two maps would silently be taken from the later one. The folders and the
 * personal enterprise information share a path prefix, so their last segments must stay distinct.
 */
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
