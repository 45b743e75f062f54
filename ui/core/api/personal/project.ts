/*
 * Requests about a personal project: its detail, files and dynamics. Stopping and archiving go
 * through `moving`, so `projectMoves` goes up after them, while reading files or sending a comment
 * leaves it alone.
 */
import { post } from '../../request/post'
import { moving } from '../project-moves'

export const getInstDetail = post('/lh-bidctr/uws/pe/inst/detail')
export const terminationOfProject = moving(post('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/stop'))
export const setArchives = moving(post('/lh-bidctr/uws/pe/proj_bid_flow/inst_start/archive'))

export const getBidFlowFileList = post('/lh-bidctr/uws/pe/proj/bidflow/file/list')
export const generationDownLoadUrl = post('/lh-bidctr/uws/pe/proj/bidflow/file/generation/url')

export const getDynamicList = post('/lh-bidctr/uws/pe/proj/bidflow/dynamic/list')
export const sendDynamicComment = post('/lh-bidctr/uws/pe/proj/bidflow/dynamic/comment')
