import { post } from '../../request/post'

export const getOpenBidList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/list')
export const saveOpenBid = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/open_bid_save')
export const getOpenBidDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/open_bid_detail')
