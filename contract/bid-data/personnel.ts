/*
 * Describes project staff, their certificates and the calls that manage both. A person is keyed by
 * `puId`, and a certificate has its own `id` besides the `puId` of its holder. A search answers
 * people together with their certificates, whereas each is added, changed and deleted through its
 * own set of actions. These sets are written out here and not built by RecordActions, because
 * people use other keys and have extra calls. Below places both sets under a company base and a
 * personal one.
 */
import type { Day, Id, Nothing, Paged, Paging } from '../envelope'
import type { FileRef, StoredFile } from '../files'
import type { Below, Draft, InFolder } from './families'

export interface Person {
  puId: Id
  /** Registered professionals, post holders, the three kinds of safety staff. */
  refCtfType: 'regist' | 'job' | 'third'
  fullName: string
  /** 1 男, 2 女. */
  sex?: number
  sexName: string
  idCard: string
  mobile: string
  address: string
  duty: string
  dutyName: string
  /** 1 the legal representative, 2 not. */
  hasLegal: number
  /** 1 normal, 2 left, 3 disabled. */
  userStatus?: number
  /** An empty record where there is no picture. */
  idcardHeadImg: Partial<StoredFile>
  idcardEmblemImg: Partial<StoredFile>
  socialSecImgList: StoredFile[]
  labContractTimeStart: Day
  labContractTimeEnd: Day
  labContractImgList: StoredFile[]
}

export interface PersonCertificate {
  id: Id
  puId: Id
  /** Path of the certificate type in the dictionary "buildStaffQualifType". */
  nodeValPath: string
  /** Specialties, which only the types below "/428/" have. */
  dtos: { infCode: string, infName?: string }[]
  ctfName: string
  ctfCode: string
  issueAuthorName: string
  eduSchoolName: string
  eduDegree: string
  eduMajorName: string
  eduGraduationDate: Day
  /** 0 limited, 1 long-term. */
  effectiveDateType?: number
  issueDate: Day
  effectiveDate: Day
  ctfImgList: StoredFile[]
}

/**
 * One search hit: the person and the certificates are siblings here, so match them by `puId` when
 * rows are taken apart.
 */
export interface PersonRow {
  projectUserInf: Person
  projectUserCertificateList: PersonCertificate[]
  projectUserCtfTypeCntList: Nothing[]
}

/**
 * `hasLegal` is a boolean here but 1 or 2 on Person, so a record's value has to be converted
 * before it serves as a filter.
 */
export interface PersonSearch extends Paging, InFolder {
  fullName?: string
  /** Type and specialty of a certificate that the person holds. */
  nodeValPath?: string
  specialtyCode?: string
  userStatus?: number | string
  duty?: number | string
  /**
   * Spelled with a small c, unlike `idCard` on Person.
   */
  idcard?: string
  mobile?: string
  refCtfType?: string
  /** True: legal representatives only. */
  hasLegal?: boolean
  puIdList?: Id[]
  dutyList?: (number | string)[]
}

/**
 * The detail call wraps the person in `projectUserInf`, as the add and change calls do; the
 * certificate detail below answers the bare record.
 */
export interface PersonActions {
  '/do_user_query': { request: PersonSearch, reply: Paged<PersonRow> }
  '/do_user_getdtl': { request: { puId: Id }, reply: { projectUserInf: Person } }
  '/do_user_add': { request: InFolder & { projectUserInf: Draft<Person> }, reply: Nothing }
  '/do_user_mdf': { request: InFolder & { puId: Id, projectUserInf: Draft<Person> }, reply: Nothing }
  '/do_user_social_mdf': { request: InFolder & { puId: Id, socialSecImgList: FileRef[] }, reply: Nothing }
  '/do_user_contract_mdf': {
    /**
     * The image list is required and cannot be null, unlike in a Draft: a contract without images
     * is sent as an empty list. Either date may be left out.
     */
    request: InFolder & { puId: Id, labContractTimeStart?: Day, labContractTimeEnd?: Day, labContractImgList: FileRef[] }
    reply: Nothing
  }
  '/do_user_del': { request: { puIdList: Id[] }, reply: Nothing }
}

export interface PersonCertificateActions {
  '/do_certificate_add': { request: InFolder & { puId: Id, projectUserCertificateInf: Draft<PersonCertificate> }, reply: Nothing }
  '/do_certificate_mdf': {
    /**
     * `id` picks the certificate and `puId` names its holder; both stand beside the draft, whose
     * own fields are all optional.
     */
    request: InFolder & { id: Id, puId: Id, projectUserCertificateInf: Draft<PersonCertificate> }
    reply: Nothing
  }
  '/do_certificate_getdtl': { request: { id: Id }, reply: PersonCertificate }
  '/do_certificate_del': { request: { idList: Id[] }, reply: Nothing }
}

export type PersonServices = Below<'/lh-bidctr/uws/ent/user/mgr' | '/lh-bidctr/uws/pe/pe_project_user_mgr', PersonActions>

export type PersonCertificateServices = Below<
  '/lh-bidctr/uws/ent/project_user_certificate_mgr' | '/lh-bidctr/uws/pe/pe_project_user_certificate_mgr',
  PersonCertificateActions
>
