/*
 * Reads decisions as a list or one by one, and audits or takes back a decision; only the latter
 * two go through `moving`.
 */
import { post } from '../../request/post'
import { moving } from '../project-moves'

export const getDecisionList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/list')
export const getDecisionDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/detail')
export const saveDecisionAudit = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/decision_audit'))
export const saveDecisionBack = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/back'))
