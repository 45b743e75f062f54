import type { Id } from '@/contract/envelope'
import { post } from '../../request/post'

export const getBindEnterpriseList = post('/lh-comp/uws/ent_rbac/ent/bind/detail')
export const createEnterprise = post('/lh-comp/uws/ent_rbac/ent/create')

const choose = post('/lh-comp/uws/ent_rbac/ent/default/bind/update')
/** Chooses the company that the service works for from now on; reload the user's roles afterwards. */
export const choiceEnterprise = (entId: Id = '') => choose({ entId })
