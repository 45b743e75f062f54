/*
 * Reads the figures and lists about bidding projects, from the home page counts to the recycle
 * bin, and the leaders and groups to filter by. Nothing here is wrapped in `moving`.
 */
import { post, postField } from '../../request/post'

export const getHomepageData = post('/lh-bidctr/uws/proj_bid_flow/statistic/home_part_count')
export const obtainBiddingStatistics = postField('/lh-bidctr/uws/proj_bid_flow/statistic/bid_statistic', 'timeType')

export const getTaskList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/task/list')
export const getRecycleList = post('/lh-bidctr/uws/proj_bid_flow/inst_mgr/recycle/list')
export const getDecryptProjectList = post('/lh-bidctr/uws/proj_bid_flow/statistic/decrypt_project')
export const getBidProjectAll = post('/lh-bidctr/uws/proj/bidflow/project_inf/all')
/**
 * No filter for drafts is added here; the request gets just what the caller passes.
 */
export const getDraftBoxList = post('/lh-bidctr/uws/proj/bidflow/project_inf/do_proj_query')

/** What the lists' filters offer. */
export const getLeaderList = post('/lh-bidctr/uws/proj/bidflow/project_inf/leader/list')
export const getGroupList = post('/lh-bidctr/uws/proj/bidflow/project_inf/group/list')
