import { post } from '../request/post'

export const getMemoList = post('/lh-comp/uws/ent/memo/list')
export const updateMemo = post('/lh-comp/uws/ent/memo/save')

export const getOperationLog = post('/lh-comp/uws/ent_inf/ent_sys_operation_log/do_log_query')
