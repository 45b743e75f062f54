import type { DateTime, Day, Id, Nothing } from '../envelope'
import type { StoredFile } from '../files'
import type { Below, Draft, InFolder } from './families'

/** `enterpriseScale`, `companyType` and `enterpriseType` are codes from the service's dictionaries. */
export interface EnterpriseBasics {
  enterpriseName: string
  enterpriseScale: string
  companyType: string
  enterpriseType: string
  enterpriseAddress: string
  postalCode: string
  enterpriseContacts: string
  mobile: string
  bidStaffTotal?: number
  bidSeniorTotal?: number
  bidIntermediateTotal?: number
  bidPrimaryTotal?: number
  bidMechanicTotal?: number
  bidProjectManagerTotal?: number
  faxNo: string
  enterpriseWebsite: string
  safetyLicenseStart: DateTime
  safetyLicenseEnd: DateTime
  orgStructureImgList: StoredFile[]
  safetyLicenseImgList: StoredFile[]
}

export interface EnterpriseLicence {
  busiLicenseImgList: StoredFile[]
  enterpriseCreditCode: string
  enterpriseRegisterCapital?: number
  companyType: string
  /** The legal representative, one of the project personnel. */
  puId?: Id
  companyAddress: string
  registrationAuthority: string
  registrationDate: Day
  foundDate: Day
  /** 0 with an end, 1 long-term. */
  businessEndType?: number
  businessStartDate: Day
  businessEndDate: Day
  enterpriseBusinessScope: string
}

export interface EnterpriseAccount {
  bankFullname: string
  bankAccountNo: string
  bankAddress: string
  bankMobile: string
  bankInfImgList: StoredFile[]
}

/** Before a section is first saved its fields are missing. */
export type EnterpriseInformation = Partial<EnterpriseBasics & EnterpriseLicence & EnterpriseAccount> & {
  /** The licence's `companyType`, whose codes are others than those of the basics; empty until it is saved. */
  licenceCompanyType?: string
}

export interface EnterpriseActions {
  '/ent_info_get': { request: InFolder, reply: EnterpriseInformation }
  '/do_info_edit': { request: InFolder & Draft<EnterpriseBasics>, reply: Nothing }
  '/do_bussiness_info_edit': { request: InFolder & Draft<EnterpriseLicence>, reply: Nothing }
  '/do_bank_info_edit': { request: InFolder & Draft<EnterpriseAccount>, reply: Nothing }
}

export type EnterpriseServices = Below<'/lh-bidctr/uws/bs_inf/enterprise_inf_mgr' | '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr', EnterpriseActions>
