import { post } from '../../request/post'

export const getAnalysisList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/analysis/list')
export const getAnalysisAuditList = post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit/list')
export const getAnalysisDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/detail')
export const saveAnalysis = post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/save')
export const addAnalysis = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/analysis/add')
export const saveAnalysisAudit = post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit')
export const stopAnalysisAudit = post('/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/stop')
