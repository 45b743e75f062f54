/*
 * Reads and saves the draft of a certification, and applies with it.
 */
import { post } from '../../request/post'

export const draftDetail = post('/lh-comp/uws/ent/auth/draft_detail')
export const saveDraft = post('/lh-comp/uws/ent/auth/save_draft')
export const applyAuthentication = post('/lh-comp/uws/ent/auth/ent/auth/apply')
