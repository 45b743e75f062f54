import type { DateTime, Id, Nothing } from '../envelope'
import type { FileRef } from '../files'
import type { BothEditions } from './editions'

export interface ProjectForm {
  /** The new project's id, which is fetched before the form is sent, so that files can be uploaded for the project. */
  instId: Id
  projName: string
  projCode?: string
  bidOpenTime?: DateTime
  bidApplyTimeEnd?: DateTime
  /** In 万元. */
  secBudget?: number | string
  cityCode?: string
  ownerName?: string
  ownerLinkName?: string
  ownerLinkPhone?: string
  bidFlowFile?: FileRef
  bidNoticeSrcUrl?: string
}

export interface SharedStartingServices {
  '/lh-bidctr/uws/proj_bid_flow/inst_start/collect': { request: { projSecId: Id }, reply: { instId: Id } }
  '/lh-bidctr/uws/proj_bid_flow/inst_start/collect/remove': { request: { instId: Id[] }, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_start/generation/id': { request: Nothing, reply: Id }
  '/lh-bidctr/uws/proj_bid_flow/inst_start/create': { request: ProjectForm, reply: { instId: Id, hasBidFile: boolean } }
}

export interface StartingServices extends BothEditions<SharedStartingServices> {
  '/lh-bidctr/uws/proj_bid_flow/inst_start/collect/start': {
    request: { projSecId: Id, userGroupId: Id }
    reply: { instId: Id, hasBidFile: boolean, bidNoticeSrcUrl: string }
  }
  '/lh-bidctr/uws/proj_bid_flow/inst_start/draft/create': {
    request: { instId: Id, userGroupId: Id }
    reply: { hasBidFile: boolean }
  }
  '/lh-bidctr/uws/proj_bid_flow/inst_start/update/bid_file': { request: { instId: Id, bidFlowFile: FileRef }, reply: Nothing }

  /** Is there another live project with this number? */
  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/create/check': { request: Partial<ProjectForm>, reply: boolean }
  /** Chooses the data folder, with which the work begins. */
  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/update/inst/ent': { request: { instId: Id, entId: Id }, reply: Nothing }
}
