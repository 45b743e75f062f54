/*
 * Sends every upload path of the company data pages to storeUpload, so a file is stored the same
 * way whatever paper it belongs to.
 */
import type { UploadServices } from '@/contract/bid-data/uploads'
import type { Handlers } from '../engine/gateway'
import { storeUpload } from '../platform/uploads'

/**
 * No entry adds anything of its own. A rule for one kind of paper needs a separate handler here,
 * because a change to storeUpload reaches all of these paths.
 */
export const uploads: Handlers<keyof UploadServices> = {
  '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/attachment/upload': storeUpload,
  '/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr/upload': storeUpload,
  '/lh-bidctr/uws/ent/user/mgr/card/upload': storeUpload,
  '/lh-bidctr/uws/ent/user/mgr/social/upload': storeUpload,
  '/lh-bidctr/uws/ent/user/mgr/contract/upload': storeUpload,
  '/lh-bidctr/uws/pe/pe_project_user_mgr/social/upload': storeUpload,
  '/lh-bidctr/uws/pe/pe_project_user_mgr/contract/upload': storeUpload,
  '/lh-bidctr/uws/ent/ent_certificate_qualif_mgr/upload': storeUpload,
  '/lh-bidctr/uws/ent/ent_certificate_honor_mgr/upload': storeUpload,
  '/lh-bidctr/uws/ent/ent_certificate_credit_mgr/upload': storeUpload,
  '/lh-bidctr/uws/ent/ent_certificate_other_mgr/upload': storeUpload,
  '/lh-bidctr/uws/ent/ent_finance_inf_mgr/upload': storeUpload,
}
