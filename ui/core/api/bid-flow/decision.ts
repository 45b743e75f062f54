import { post } from '../../request/post'

export const getDecisionList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/list')
export const getDecisionDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/detail')
export const saveDecisionAudit = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/decision_audit')
export const saveDecisionBack = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/back')
