/*
 * Requests about analyses of bids: two lists and a detail are read, while saving, adding, auditing
 * and stopping change something and are wrapped in `moving`.
 */
import { post } from '../../request/post'
import { moving } from '../project-moves'

export const getAnalysisList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/analysis/list')
export const getAnalysisAuditList = post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit/list')
export const getAnalysisDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/detail')
export const saveAnalysis = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/save'))
/**
 * Adding lies under `inst_mgr`, the other three changes under `inst_start`.
 */
export const addAnalysis = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/analysis/add'))
export const saveAnalysisAudit = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit'))
export const stopAnalysisAudit = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/stop'))
