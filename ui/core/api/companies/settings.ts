/*
 * Reads and changes a company's settings, shows its operation log, and transfers or disbands it.
 * Disbanding has a check, a text message code and the final request.
 */
import type { CaptchaProof } from '@/contract/accounts/codes'
import { post } from '../../request/post'

export const enterpriseDetails = post('/lh-comp/uws/ent_rbac/ent/detail')
export const updateEnterprise = post('/lh-comp/uws/ent_rbac/ent/update')
export const joinReview = post('/lh-comp/uws/ent_rbac/ent/join/review')
export const getOperationLog = post('/lh-comp/uws/ent_inf/ent_sys_operation_log/do_log_query')

export const getAdminList = post('/lh-comp/uws/ent_rbac/ent/user/mgr/admin/list')
export const entTransfer = post('/lh-comp/uws/ent_rbac/ent/transfer')

/** Rejects while the company may not be disbanded. */
export const checkDestroy = post('/lh-comp/uws/ent_rbac/check/destroy')
const sendCode = post('/lh-comp/uws/ent_rbac/do_sms_code_send')
/**
 * `bsiCode` stands before the spread, so one inside `data` would win over 'sms'; the declared type
 * has none.
 */
export const destroySendCode = (data: { mobile: string, captchaImgCheck?: CaptchaProof }) => sendCode({ bsiCode: 'sms', ...data })
export const entDestroy = post('/lh-comp/uws/ent_rbac/ent/destroy')
