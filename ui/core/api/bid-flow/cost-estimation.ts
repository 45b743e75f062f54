import { post } from '../../request/post'

export const getCostEstimationList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/do_query')
export const getCostEstimationDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/detail')
export const saveCostCalc = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/save')
export const saveCostCalcBack = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/audit/calc_audit_recall')
export const getBidFlowAudit = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/audit/do_audit')
