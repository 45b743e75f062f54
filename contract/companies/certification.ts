import type { Day, Id, Nothing } from '../envelope'
import type { FileRef, StoredFile, Upload } from '../files'
import type { CertificationStep } from './companies'

interface CertificationTexts {
  entName: string
  entPhone: string
  entEmail: string
  entCreditCode: string
  entRegion: string
  entAddress: string
  entSetUpDate: Day
  /** 1 ends on `busiTermEnd`, 2 does not end. */
  busiTermType: 1 | 2
  busiTermEnd: Day
  entNature: string
  entDesc: string
  legalName: string
  documentType: number
  legalCertifiNum: string
  legalPhone: string
  legalEmail: string
  accountType: string
  accountName: string
  accountNumber: string
  accountBankName: string
  operatorName: string
  operatorPhone: string
  operatorIdcard: string
  authSubject: string
  idCardSlot: string
  /** 1 supplements the papers of a certified company. */
  isReplenishment: 0 | 1
}

interface CertificationFiles<File> {
  busiLicImgJsnary: File[]
  accountLicenceForOpenJsonary: File[]
  otherMaterialJsonAry: File[]
  legalIdcardFaceImgJsn: File
  legalIdcardEmblemImgJsn: File
}

export type CertificationForm = Partial<CertificationTexts & CertificationFiles<FileRef>>

/** A company without one is answered with a record whose `auditStepStatus` is null. */
export interface Certification extends Partial<CertificationTexts & CertificationFiles<StoredFile>> {
  auditStepStatus: CertificationStep
  authFailReason?: string
  /** The viewer is the company's creator or the applicant. */
  isMainUser: boolean
}

export interface CertificationServices {
  '/lh-comp/uws/ent/auth/draft_detail': { request: { entId?: Id }, reply: Certification }
  '/lh-comp/uws/ent/auth/save_draft': { request: CertificationForm & { entId?: Id }, reply: Nothing }
  '/lh-comp/uws/ent/auth/ent/auth/apply': { request: CertificationForm, reply: Nothing }
  '/lh-comp/uws/ent/auth/ent_busis_licimg_upload': { request: Upload, reply: StoredFile }
  '/lh-comp/uws/ent/auth/ent_other_meteria_upload': { request: Upload, reply: StoredFile }
  /** The address of a picture: the contact code of the adviser who helps with a certification. */
  '/lh-comp/pws/cmsctr/search/ent_vip_customer/service': { request: Nothing, reply: string }
}
