/*
 * Both sides of joining a company: generating a code and applying, then listing and deciding the
 * applications.
 */
import { post } from '../../request/post'

export const generatorCode = post('/lh-comp/uws/ent_rbac/ent/user/mgr/code/generator')
export const joinEnterprise = post('/lh-comp/uws/ent_rbac/ent/join/apply')
export const getJoinEnterpriseUserList = post('/lh-comp/uws/ent_rbac/ent/user/mgr/invite/list')
export const agreeJoinEnterpriseUser = post('/lh-comp/uws/ent_rbac/ent/user/mgr/apply/dispose')
