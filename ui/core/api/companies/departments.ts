import { post, postField } from '../../request/post'

export const getDeptList = post('/lh-comp/uws/ent_rbac/ent/dept/mgr/list')
export const addDept = post('/lh-comp/uws/ent_rbac/ent/dept/mgr/add')
export const deleteDept = postField('/lh-comp/uws/ent_rbac/ent/dept/mgr/del', 'deptId')
/** Moves all members of a department; `updateDept` moves a single one. */
export const moveUser = post('/lh-comp/uws/ent_rbac/ent/dept/move/user')
export const updateDept = post('/lh-comp/uws/ent_rbac/ent/user/mgr/edit')

/** What the member picker offers: members found by name, and the whole tree of departments. */
export const selectUserList = post('/lh-comp/uws/ent/notice/ent_user_list')
export const selectUser = post('/lh-comp/uws/ent/notice/select_user')
