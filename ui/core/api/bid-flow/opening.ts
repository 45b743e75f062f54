/*
 * Lists bid openings, reads one and saves one; the saving alone is wrapped in `moving`.
 */
import { post } from '../../request/post'
import { moving } from '../project-moves'

export const getOpenBidList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/list')
export const saveOpenBid = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/open_bid_save'))
export const getOpenBidDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/open_bid_detail')
