import type { Id, Nothing } from '../envelope'
import type { FileRef, StoredFile, Upload } from '../files'
import type { CertificationStep } from './companies'

export type CertificationText =
  | 'entName' | 'entPhone' | 'entEmail' | 'entCreditCode' | 'entRegion' | 'entAddress' | 'entSetUpDate' | 'busiTermEnd' | 'entNature' | 'entDesc'
  | 'legalName' | 'legalCertifiNum' | 'legalPhone' | 'legalEmail'
  | 'accountType' | 'accountName' | 'accountNumber' | 'accountBankName'
  | 'operatorName' | 'operatorPhone' | 'operatorIdcard'
  | 'authSubject' | 'idCardSlot'

export type CertificationNumber =
  /** 1 ends on `busiTermEnd`, 2 does not end. */
  | 'busiTermType'
  | 'documentType'
  /** 1 supplements the papers of a certified company. */
  | 'isReplenishment'

export type CertificationFileList = 'busiLicImgJsnary' | 'accountLicenceForOpenJsonary' | 'otherMaterialJsonAry'

/** The two sides of the identity card. */
export type CertificationFile = 'legalIdcardFaceImgJsn' | 'legalIdcardEmblemImgJsn'

type CertificationFields<File> =
  & Record<CertificationText, string>
  & Record<CertificationNumber, number>
  & Record<CertificationFileList, File[]>
  & Record<CertificationFile, File>

export type CertificationForm = Partial<CertificationFields<FileRef>>

/** For a company without a certification, the service answers a record whose `auditStepStatus` is null. */
export interface Certification extends Partial<CertificationFields<StoredFile>> {
  auditStepStatus: CertificationStep
  authFailReason?: string
  /** The viewer is the company's creator, or the applicant while there is no company. */
  isMainUser: boolean
}

export interface CertificationServices {
  '/lh-comp/uws/ent/auth/draft_detail': { request: { entId?: Id }, reply: Certification }
  '/lh-comp/uws/ent/auth/save_draft': { request: CertificationForm & { entId?: Id }, reply: Nothing }
  '/lh-comp/uws/ent/auth/ent/auth/apply': { request: CertificationForm, reply: Nothing }
  '/lh-comp/uws/ent/auth/ent_busis_licimg_upload': { request: Upload, reply: StoredFile }
  '/lh-comp/uws/ent/auth/ent_other_meteria_upload': { request: Upload, reply: StoredFile }
  /** The address of a picture: the QR code by which one reaches the adviser who helps with a certification. */
  '/lh-comp/pws/cmsctr/search/ent_vip_customer/service': { request: Nothing, reply: string }
}
