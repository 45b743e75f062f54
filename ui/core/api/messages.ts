/*
 * Counts, lists and marks the user's messages, opens one, and reads or saves the message settings.
 */
import { post, postField } from '../request/post'

/**
 * Quiet, so a failed count isn't told to the user.
 */
export const getUnreadQuantity = post('/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_srctype_statistics_query', { quiet: true })
export const getUserMsgAndReadAll = post('/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_mark_read')
export const getUserMsgRcd = post('/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_rcd_query')
export const getMsgCfg = post('/lh-comp/uws/msgctr/user_msg_cfg/do_user_msg_cfg_get')
export const saveMsgCfg = post('/lh-comp/uws/msgctr/user_msg_cfg/do_user_msg_cfg_save')
export const getMessageDetail = postField('/lh-comp/uws/actask/info/detail', 'actId')
