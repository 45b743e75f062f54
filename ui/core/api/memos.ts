/*
 * Lists the user's memos and saves one.
 */
import { post } from '../request/post'

export const getMemoList = post('/lh-comp/uws/ent/memo/list')
export const updateMemo = post('/lh-comp/uws/ent/memo/save')
