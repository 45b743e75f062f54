/*
 * Handles two things: the flow templates, which can be listed, opened and switched on or off, and
 * the user groups, which can be listed, opened, created, edited and removed.
 */
import { post, postField } from '../../request/post'
import { moving } from '../project-moves'

export const queryFlowList = post('/lh-bidctr/uws/proj_bid_flow/tplt_cfg/list')
export const getTpltCfgDetail = postField('/lh-bidctr/uws/proj_bid_flow/tplt_cfg/detail', 'tpltId')
export const changeBidFlowStatus = post('/lh-bidctr/uws/proj_bid_flow/tplt_cfg/mdf_tplt_open_staus')

export const getUserGroupList = post('/lh-bidctr/uws/ent/user_group/list')
export const getProjBidFlowInfo = post('/lh-bidctr/uws/ent/user_group/detail')
export const createUserGroup = post('/lh-bidctr/uws/ent/user_group/create')
/**
 * The only request here that is wrapped in `moving`.
 */
export const editUserGroup = moving(post('/lh-bidctr/uws/ent/user_group/edit'))
export const delUserGroup = postField('/lh-bidctr/uws/ent/user_group/remove', 'groupId')
