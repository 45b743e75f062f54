/*
 * Covers the way from a collected bid to a project: listing and removing collected bids, starting
 * a flow from them, or creating a project or draft directly.
 */
import { post, postField } from '../../request/post'
import { moving } from '../project-moves'

export const getBidList = post('/lh-bidctr/uws/proj_bid_flow/inst_start/bid/list')
export const removeBidList = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_start/collect/remove'))
export const createFlowbyBid = moving(postField('/lh-bidctr/uws/proj_bid_flow/inst_start/collect', 'projSecId'))
export const assignBiddingProjects = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_start/collect/start'))

/**
 * Left outside `moving`, unlike the creating and updating requests below.
 */
export const generateId = post('/lh-bidctr/uws/proj_bid_flow/inst_start/generation/id')
export const createProjBidFlow = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_start/create'))
export const createProjBidFlowDraft = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_start/draft/create'))
export const updateBiddingDocuments = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_start/update/bid_file'))
