/*
 * Lists document submissions and opens one, and signs, submits or withdraws the documents. These
 * last three are wrapped in `moving`, the two reads are not.
 */
import { post } from '../../request/post'
import { moving } from '../project-moves'

export const getDocSubmitList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/list')
export const docSubmitSignature = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/signature'))
export const docSubmitBidDoc = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/submit_bid_doc'))
export const getSubmitBidDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/submit_bid_doc/detail')
export const docSubmitWithDraw = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/with_draw'))
