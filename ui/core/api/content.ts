import { post } from '../request/post'

export const getAssociationList = post('/lh-comp/uws/cmsctr/search/do_cms_association_list')
const LAST_VERSION = '/lh-comp/pws/sysctr/appclt_vs/do_last_version_sync'
export const getLastVersionInfo = post(LAST_VERSION)
/** For asking in the background, where a failure needn't be told. */
export const getLastVersionInfoQuietly = post(LAST_VERSION, { quiet: true })
export const getCalendarListByMonth = post('/lh-comp/pws/sysctr/calendar/list/month')
export const getAgreementInfo = post('/lh-comp/pws/cmsctr/search/agreement_detail')
