/*
 * Requests for collecting bids and starting a project from them. Those that change the user's
 * projects go through `moving`; listing, generating an id and checking for a repeat don't.
 */
import { post, postField } from '../../request/post'
import { moving } from '../project-moves'

export const getBidList = post('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/bid/list')
export const removeBidList = moving(post('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/collect/remove'))
/**
 * The second argument names the field that is sent, so callers pass the bare section id.
 */
export const bidItemJoinFlow = moving(postField('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/collect', 'projSecId'))

export const generateId = post('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/generation/id')
export const checkIsRepeat = post('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/create/check')
export const createProjBidFlow = moving(post('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/create'))
export const selectEntInfo = moving(post('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/update/inst/ent'))
