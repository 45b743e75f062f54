import { post, postField } from '../../request/post'
import { moving } from '../project-moves'

const COMPANIES = '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/list_enterprise_alias'
const companies = post(COMPANIES)
/** The companies that a personal user prepares bids for. Callers may pass anything; nothing is sent. */
export const getEntInfoList = () => companies()
/** For asking in the background, where a failure needn't be told. */
export const getEntInfoListQuietly = post(COMPANIES, { quiet: true })

export const newEntInfo = post('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/add_enterprise_alias')
export const editEntInfo = moving(post('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/edit_enterprise_alias'))
export const delEntInfoItem = moving(postField('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/delete_enterprise_alias', 'entId'))
/** `sortNum` 999 pins the company, 100 unpins it. */
export const entInfoItemTopping = post('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/top_enterprise_alias')
