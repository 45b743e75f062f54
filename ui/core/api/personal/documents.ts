/*
 * The personal edition's requests for building documents, the same steps as in the company's
 * module but under `/pe/`. Seven names are the same in both, so the import decides which edition
 * is asked.
 */
import { post } from '../../request/post'
import { LONG_WORK } from '../bid-flow/documents'
import { moving } from '../project-moves'

export const getDocBuildList = post('/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/list')
export const getStepDlt = post('/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/step_dtl')
export const getDocEditConfig = post('/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_split_onlyoffice_edit')
export const changeDocSplitFile = moving(post('/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_split_file_change'))
export const changeDocSplitStatus = post('/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_split_status_change')
export const deleteFile = moving(post('/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_split_delete'))
/**
 * Shares the company edition's timeout, so a change to `LONG_WORK` affects both.
 */
export const getDocBuildFinish = moving(post('/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_build_finish', LONG_WORK))
export const applyPeForInterruption = post('/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_build_finish_interrupt_apply')
