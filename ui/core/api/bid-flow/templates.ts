/*
 * Lists, opens, deletes and saves a company's own document templates. Saving is one function over
 * two requests, chosen by the template's id.
 */
import type { TemplateForm } from '@/contract/documents/templates'
import { post, postField } from '../../request/post'

export const getCustomTempList = post('/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_query')
export const getCustomTempDetail = postField('/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_detail', 'tpltId')
export const deleteCustomTempList = postField('/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_delete', 'tpltId')

/**
 * Kept private, so that callers save through the function below.
 */
const add = post('/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_add')
const edit = post('/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_edit')
/** Without a `tpltId` a new template. */
export const editCustomTempList = (template: TemplateForm) => (template.tpltId ? edit : add)(template)
