import { post } from '../../request/post'

export const getDocSubmitList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/list')
export const docSubmitSignature = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/signature')
export const docSubmitBidDoc = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/submit_bid_doc')
export const getSubmitBidDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/submit_bid_doc/detail')
export const docSubmitWithDraw = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/with_draw')
