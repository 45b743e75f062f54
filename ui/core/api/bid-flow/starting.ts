import { post, postField } from '../../request/post'

export const getBidList = post('/lh-bidctr/uws/proj_bid_flow/inst_start/bid/list')
export const removeBidList = post('/lh-bidctr/uws/proj_bid_flow/inst_start/collect/remove')
export const createFlowbyBid = postField('/lh-bidctr/uws/proj_bid_flow/inst_start/collect', 'projSecId')
export const assignBiddingProjects = post('/lh-bidctr/uws/proj_bid_flow/inst_start/collect/start')

export const generateId = post('/lh-bidctr/uws/proj_bid_flow/inst_start/generation/id')
export const createProjBidFlow = post('/lh-bidctr/uws/proj_bid_flow/inst_start/create')
export const createProjBidFlowDraft = post('/lh-bidctr/uws/proj_bid_flow/inst_start/draft/create')
export const updateBiddingDocuments = post('/lh-bidctr/uws/proj_bid_flow/inst_start/update/bid_file')
