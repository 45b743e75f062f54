/*
 * Lists, invites, edits and removes the members of a company, and changes their groups. Editing
 * and deleting are wrapped in `moving`, the rest is not.
 */
import { post, postField } from '../../request/post'
import { moving } from '../project-moves'

export const getEmployeeList = post('/lh-comp/uws/ent_rbac/ent/user/mgr/list')
export const getExpirUserList = post('/lh-comp/uws/ent_rbac/get_expir_user_list')
export const inviteEmployee = post('/lh-comp/uws/ent_rbac/ent/user/mgr/invite')
export const updateEmployee = moving(post('/lh-comp/uws/ent_rbac/ent/user/mgr/edit'))
export const setGroupList = post('/lh-comp/uws/ent_rbac/group/user/change')

/**
 * Takes the same kind of path as the deletion, with `/preview` added.
 */
export const getDelPreview = postField('/lh-comp/uws/ent_rbac/ent/user/mgr/delete/preview', 'entUserId')
export const deleteBindUser = moving(post('/lh-comp/uws/ent_rbac/ent/user/mgr/delete'))
