/*
 * Lists joined companies and applications, decides on an application and cancels an association.
 */
import { post } from '../../request/post'

export const getJoinList = post('/lh-comp/uws/ent_rbac/join/list')
export const getApplyList = post('/lh-comp/uws/ent_rbac/join/apply/list')
export const disassociate = post('/lh-comp/uws/ent_rbac/join/cancel/apply')
export const decideApply = post('/lh-comp/uws/ent_rbac/join/apply/dispose')
