/*
 * Reads the user's companies and the user's role.
 */
import { post } from '../request/post'

export const getEnterpriseListByCurUser = post('/lh-comp/uws/ent_rbac/ent/bind/detail')
export const getUserRole = post('/lh-comp/uws/ent_rbac/ent/default/user/role')
