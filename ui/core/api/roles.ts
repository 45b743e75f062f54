/*
 * Requests for two separate sets of roles: those of the enterprise, under `ent_rbac`, and those of
 * the bid workbench, under `proj/bidflow/role`. Binding or removing a user in one set uses a
 * different path from the other.
 */
import { post } from '../request/post'

/**
 * Shared so that the loud and the quiet request can't drift apart to different paths.
 */
const OWN_ROLE = '/lh-comp/uws/ent_rbac/ent/default/user/role'
export const getUserRole = post(OWN_ROLE)
/** For asking in the background, where a failure needn't be told. */
export const getUserRoleQuietly = post(OWN_ROLE, { quiet: true })

export const getRoleList = post('/lh-comp/uws/ent_rbac/ent/role/mgr/list')
export const changeRole = post('/lh-comp/uws/ent_rbac/ent/user/mgr/update/role')
export const getMgrUserList = post('/lh-comp/uws/ent_rbac/ent/role/mgr/user/list')
export const bindUserEntRole = post('/lh-comp/uws/ent_rbac/bind_user_role')
export const delUserEntRole = post('/lh-comp/uws/ent_rbac/del_role_user')

export const getBidFlowRoleList = post('/lh-comp/uws/proj/bidflow/role/role_list')
export const getUserRoleList = post('/lh-comp/uws/proj/bidflow/role/user_role_list')
export const bindUserRole = post('/lh-comp/uws/proj/bidflow/role/bind_user_role')
export const removeWorkbenchRoleUser = post('/lh-comp/uws/proj/bidflow/role/del_role_user')
export const changeUserRoleName = post('/lh-comp/uws/proj/bidflow/role/mdf_role_name')
