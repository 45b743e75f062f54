/*
 * Lists and opens document audits, and submits or recalls one. The two that change an audit are
 * wrapped in `moving`.
 */
import { post } from '../../request/post'
import { moving } from '../project-moves'

export const getDocAuditList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/list')
export const getDocAuditDetail = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/detail')
export const doDocAudit = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/do_doc_audit'))
export const doDocAuditRecall = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/doc_recall'))
