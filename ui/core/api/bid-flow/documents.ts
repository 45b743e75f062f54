/*
 * Requests for building the documents of a bid: listing them, following the steps, editing or
 * replacing the split files, filling them and finishing the build. The first group has fixed paths
 * of the company edition. The last four choose their path at each call, by whether a company id is
 * given. Finishing and filling share the long timeout.
 */
import type { FillData } from '@/contract/documents/fill-data'
import type { Id } from '@/contract/envelope'
import { post } from '../../request/post'
import { moving } from '../project-moves'

/** Filling and joining all documents of a project may take the service ten minutes. */
export const LONG_WORK = { timeout: 600_000 }

export const getDocBuildList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/list')
export const getStepDlt = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/step_dtl')
export const getDocEditConfig = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_onlyoffice_edit')
export const changeDocSplitFile = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_file_change'))
/**
 * Unlike replacing or deleting a split file, changing its status isn't wrapped in `moving`.
 */
export const changeDocSplitStatus = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_status_change')
export const deleteFile = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_delete'))
/**
 * Needs `LONG_WORK`: the wait ends after 600,000 ms, which is ten minutes.
 */
export const getDocBuildFinish = moving(post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_build_finish', LONG_WORK))
export const applyForInterruption = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_build_finish_interrupt_apply')
export const getTempList = post('/lh-bidctr/uws/bid_doc/cfg/list')

/*
 * The requests below serve both editions: the id of a personal user's bidding company chooses the personal
 * path, and isn't sent.
 */
type Company = Id | null | undefined

/**
 * The company comes last and may be left out: `changeTemp({ instId, docTpltId })` takes the path
 * without `/pe/`, and with an id as second argument the one with it.
 */
export const changeTemp = (change: { instId: Id, docTpltId: Id }, company?: Company) => moving(post(company
  ? '/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_tplt_change'
  : '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_tplt_change'))(change)

/**
 * The company comes first here, so a caller without one must still pass null or undefined before
 * the project's id.
 */
export const getBidInformation = (company: Company, instId: Id) => post(company
  ? '/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_data_get'
  : '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_data_get')({ instId })

export const saveBidFillingContent = (company: Company, content: FillData & { instId: Id }) => post(company
  ? '/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/doc_data_save'
  : '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_data_save')(content)

/**
 * The request is built anew at each call, since the path is known only then; both paths get the
 * long timeout.
 */
export const oneClickFillBid = (company: Company, project: { instId: Id }) => moving(post(company
  ? '/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/do_all_split_doc_fill_by_tplt'
  : '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/do_all_split_doc_fill_by_tplt', LONG_WORK))(project)
