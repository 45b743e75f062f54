import { post } from '../request/post'

export const getAssociationList = post('/lh-comp/uws/cmsctr/search/do_cms_association_list')
export const getLastVersionInfo = post('/lh-comp/pws/sysctr/appclt_vs/do_last_version_sync')
export const getCalendarListByMonth = post('/lh-comp/pws/sysctr/calendar/list/month')
export const getAgreementInfo = post('/lh-comp/pws/cmsctr/search/agreement_detail')
