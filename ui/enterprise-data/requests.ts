/*
 * Builds the functions through which the client reads and changes the records for bids: company
 * details, persons and their certificates, company certificates, achievements and finance. Each
 * `family` call ties an action contract to two base paths, one for the company and one for data
 * folders, and `of` or `plain` picks an action below them. The resulting functions take the folder
 * first and the payload second. Wrappers stand where callers pass bare ids, which the service
 * expects under a name, or where a certificate kind has to choose the family first. The last two
 * requests bypass the families and post to one fixed path.
 */
import type { AchievementActions } from '@/contract/bid-data/achievements'
import type { CertificateActions, CertificateKey, EnterpriseCertificate } from '@/contract/bid-data/certificates'
import type { EnterpriseActions } from '@/contract/bid-data/enterprise'
import type { Draft, InFolder } from '@/contract/bid-data/families'
import type { FinanceActions } from '@/contract/bid-data/finance'
import type { PersonActions, PersonCertificateActions } from '@/contract/bid-data/personnel'
import type { Id, Nothing } from '@/contract/envelope'
import { moving } from '@/ui/core/api/project-moves'
import { post } from '@/ui/core/request/post'
import { family, type Folder } from './family'
import { certificateKinds, type CertificateKind } from './kinds'

/*
 * The records from which bids are filled. The first argument tells whose they are: a data folder of the personal
 * edition, or none for the company's own.
 */

const enterprise = family<EnterpriseActions>('/lh-bidctr/uws/bs_inf/enterprise_inf_mgr', '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr')
/**
 * Calls the request with the folder alone, so callers can't pass a payload. The three functions
 * below are exported as `of` returns them and do take one.
 */
export const EnterpriseInfo = (entId?: Folder) => enterprise.of('/ent_info_get')(entId)
export const saveEnterpriseInfo = enterprise.of('/do_info_edit')
export const saveEnterpriseLicense = enterprise.of('/do_bussiness_info_edit')
export const saveEnterpriseAccount = enterprise.of('/do_bank_info_edit')

const persons = family<PersonActions>('/lh-bidctr/uws/ent/user/mgr', '/lh-bidctr/uws/pe/pe_project_user_mgr')
export const entPersonList = persons.of('/do_user_query')
/**
 * Callers pass the bare id, which is sent as `puId`. Certificates, achievements and finance
 * records are looked up by `id` instead, so the wrappers can't be exchanged.
 */
export const getEntPerson = (entId: Folder, puId: Id) => persons.plain('/do_user_getdtl')(entId, { puId })
export const addEntPerson = persons.of('/do_user_add')
export const editEntPerson = moving(persons.plain('/do_user_mdf'))
/**
 * `[puIds].flat()` lets callers pass one id or several: 7 becomes [7], and [7, 8] becomes [[7, 8]]
 * and then [7, 8]. An empty list stays empty and is still sent.
 */
export const delEntPerson = moving((entId: Folder, puIds: Id | Id[]) => persons.plain('/do_user_del')(entId, { puIdList: [puIds].flat() }))
export const editEntPersonSocialSecurityInfo = persons.of('/do_user_social_mdf')
export const editEntPersonLaborContract = persons.of('/do_user_contract_mdf')

const personCertificates = family<PersonCertificateActions>(
  '/lh-bidctr/uws/ent/project_user_certificate_mgr', '/lh-bidctr/uws/pe/pe_project_user_certificate_mgr',
)
export const addEntPersonCertificate = personCertificates.of('/do_certificate_add')
export const editEntPersonCertificate = personCertificates.of('/do_certificate_mdf')
export const getEntPersonCertificate = (entId: Folder, id: Id) => personCertificates.plain('/do_certificate_getdtl')(entId, { id })
/**
 * The list is named `idList` here, but `puIdList` when persons themselves are deleted.
 */
export const delEntPersonCertificate = (entId: Folder, ids: Id | Id[]) => personCertificates.plain('/do_certificate_del')(entId, { idList: [ids].flat() })

/**
 * The kind is known only at run time, so adding and editing are retyped to accept a record under
 * any `CertificateKey`. All these keys are optional: the compiler checks neither that one is
 * present nor that it fits the kind, so the caller has to see to both.
 */
type CertificateActionsOfAll = Omit<CertificateActions<never>, '/do_certificate_add' | '/do_certificate_mdf'> & {
  '/do_certificate_add': { request: InFolder & { [Key in CertificateKey]?: Draft<EnterpriseCertificate> }, reply: Nothing }
  '/do_certificate_mdf': { request: InFolder & { id: Id } & { [Key in CertificateKey]?: Draft<EnterpriseCertificate> }, reply: Nothing }
}

/** The four kinds of certificates have the same actions, each below a path of its own. */
function certificates(kind: CertificateKind) {
  // The same `segment` goes into both base paths here and into the upload path in
  // `certificateTarget`, so changing it in `certificateKinds` moves all three.
  const { segment } = certificateKinds[kind]
  return family<CertificateActionsOfAll>(`/lh-bidctr/uws/ent/ent_certificate_${segment}_mgr`, `/lh-bidctr/uws/pe/pe_certificate_${segment}_mgr`)
}

/**
 * The payload of an action without `entId`, because the functions below take the folder as an
 * argument of its own.
 */
type CertificateRequest<Action extends keyof CertificateActionsOfAll> = Omit<CertificateActionsOfAll[Action]['request'], 'entId'>

/**
 * Without filters an empty object is sent, so a caller that wants the unfiltered list can leave
 * them out.
 */
export const entCertificateList = (entId: Folder, kind: CertificateKind, filters: CertificateRequest<'/do_certificate_query'> = {}) =>
  certificates(kind).of('/do_certificate_query')(entId, filters)
/**
 * `kind` only chooses the family and doesn't become part of the payload.
 */
export const addEntCertificate = moving((entId: Folder, kind: CertificateKind, payload: CertificateRequest<'/do_certificate_add'>) =>
  certificates(kind).of('/do_certificate_add')(entId, payload))
export const editEntCertificate = moving((entId: Folder, kind: CertificateKind, payload: CertificateRequest<'/do_certificate_mdf'>) =>
  certificates(kind).of('/do_certificate_mdf')(entId, payload))
export const entCertificateDetail = (entId: Folder, kind: CertificateKind, id: Id) => certificates(kind).plain('/do_certificate_getdtl')(entId, { id })
export const delEntCertificate = moving((entId: Folder, kind: CertificateKind, ids: Id | Id[]) =>
  certificates(kind).plain('/do_certificate_del')(entId, { idList: [ids].flat() }))

const achievements = family<AchievementActions>('/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr', '/lh-bidctr/uws/pe/pe_performance_inf_mgr')
export const entAchievementList = achievements.of('/do_performance_query')
export const saveEntAchievement = achievements.of('/do_performance_add')
export const editEntAchievement = achievements.of('/do_performance_mdf')
export const entAchievementDetail = (entId: Folder, id: Id) => achievements.plain('/do_performance_getdtl')(entId, { id })
export const delEntAchievement = (entId: Folder, ids: Id | Id[]) => achievements.plain('/do_performance_del')(entId, { idList: [ids].flat() })

const finance = family<FinanceActions>('/lh-bidctr/uws/ent/ent_finance_inf_mgr', '/lh-bidctr/uws/pe/pe_finance_inf_mgr')
export const entFinanceList = finance.of('/do_finance_query')
export const addEntFinance = finance.of('/do_finance_add')
export const editEntFinance = finance.of('/do_finance_mdf')
export const entFinanceDetail = (entId: Folder, id: Id) => finance.plain('/do_finance_getdtl')(entId, { id })
export const delEntFinance = (entId: Folder, ids: Id | Id[]) => finance.plain('/do_finance_del')(entId, { idList: [ids].flat() })

/**
 * This path lies below the personal edition's base whatever the caller works on, since no folder
 * argument chooses between two.
 */
export const checkDuplicateName = post('/lh-bidctr/uws/pe/pe_enterprise_inf_mgr/check_enterprise_alias')
export const entLicenseOcr = post('/lh-comp/uws/ocr_tool/do_corp_license_file_ocr')
