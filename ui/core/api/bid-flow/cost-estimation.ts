/*
 * Lists, opens, saves, recalls and audits cost calculations. The two reads use plain `post`, the
 * three writes are also wrapped in `moving`.
 */
import { post } from '../../request/post'
import { moving } from '../project-moves'

export const getCostEstimationList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/do_query')
export const getCostEstimationDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/detail')
export const saveCostCalc = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/save'))
export const saveCostCalcBack = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/audit/calc_audit_recall'))
/**
 * Posts to `do_audit`, so it counts among the writes.
 */
export const getBidFlowAudit = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/audit/do_audit'))
