/*
 * Requests about a bidding project as a whole: its details and users, its end or archiving, its
 * files, its news with comments, and its log. The log of company records is the same request as
 * the project log, with a `logType` that replaces the caller's own.
 */
import type { Id } from '@/contract/envelope'
import type { Edition } from '@/contract/platform/profile'
import { VERSION_ENT } from '../../constants/editions'
import { post } from '../../request/post'
import { moving } from '../project-moves'

export const getInstDetail = post('/lh-bidctr/uws/proj/bidflow/inst/detail')
export const getBidFlowList = post('/lh-bidctr/uws/proj/bidflow/inst/list')
export const addInstUser = post('/lh-bidctr/uws/proj/bidflow/inst/add/user')
/**
 * Ending and archiving are the two requests here that go through `moving`.
 */
export const terminationOfProject = moving(post('/lh-bidctr/uws/proj/bidflow/project_inf/terminate'))
export const saveArchived = moving(post('/lh-bidctr/uws/proj/bidflow/project_inf/archived'))

export const getBidFlowFileList = post('/lh-bidctr/uws/proj/bidflow/file/list')
export const generationDownLoadUrl = post('/lh-bidctr/uws/proj/bidflow/file/generation/url')

/**
 * One preview request for each edition; without an `edition` the company's is used, and a value
 * other than `VERSION_ENT` leads to the personal path.
 */
const preview = post('/lh-bidctr/uws/proj/bidflow/file/preview')
const personalPreview = post('/lh-bidctr/uws/pe/proj/bidflow/file/preview')
export const getBidFlowPreviewList = (file: { fileId: Id }, edition: Edition = VERSION_ENT) =>
  (edition === VERSION_ENT ? preview : personalPreview)(file)

export const getDynamicList = post('/lh-bidctr/uws/proj/bidflow/dynamic/list')
export const sendDynamicComment = post('/lh-bidctr/uws/proj/bidflow/dynamic/comment')
export const getBidFlowLogList = post('/lh-bidctr/uws/proj_bid_flow/log/list')
/** Changes of the company's own records go into the same log. */
export const enterpriseInformationOperationLog = (filter: Parameters<typeof getBidFlowLogList>[0]) =>
  getBidFlowLogList({ ...filter, logType: 'ENTINFO' })
