/*
 * Lists the paths that take a single file for company data and gives them one shared request and
 * reply.
 */
import type { StoredFile, Upload } from '../files'

/**
 * The templates expand to twelve paths; identity cards have one only under the company base.
 */
type UploadPath =
  | '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/attachment/upload'
  | '/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr/upload'
  | `/lh-bidctr/uws/ent/user/mgr/${'card' | 'social' | 'contract'}/upload`
  | `/lh-bidctr/uws/pe/pe_project_user_mgr/${'social' | 'contract'}/upload`
  | `/lh-bidctr/uws/ent/ent_certificate_${'qualif' | 'honor' | 'credit' | 'other'}_mgr/upload`
  | '/lh-bidctr/uws/ent/ent_finance_inf_mgr/upload'

/** Each path stores one file and answers its record. */
export type UploadServices = { [Path in UploadPath]: { request: Upload, reply: StoredFile } }
