/*
 * Posts the requests for certification drafts and for joining a company.
 */
import { post } from '@/ui/core/request/post'

export const draftDetail = post('/lh-comp/uws/ent/auth/draft_detail')
export const joinEnterprise = post('/lh-comp/uws/ent_rbac/ent/join/apply')
