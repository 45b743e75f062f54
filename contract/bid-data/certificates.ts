import type { Day, Id } from '../envelope'
import type { StoredFile } from '../files'
import type { Below, RecordActions } from './families'

/** Qualifications, honours, credit ratings and other certificates share one record; `companyQualifTypeList` is for qualifications, `ctfLevel` for honours. */
export interface EnterpriseCertificate {
  id: Id
  ctfName: string
  ctfCode: string
  /** 1 normal, 2 disabled, 3 invalid, 4 expired. */
  ctfStatus?: number
  companyQualifTypeList: { infCode: string, ctfLevelName: string }[]
  ctfLevel: string
  ctfLevelName: string
  ctfAuthOrg: string
  /** 0 limited, 1 long-term. */
  ctfEffectiveType: number
  ctfAuthDate: Day
  ctfEffectiveDate: Day
  ctfImgList: StoredFile[]
  ctfCopyImgList: StoredFile[]
  ctfProveImgList: StoredFile[]
}

export interface CertificateFilters {
  ctfCode?: string
  ctfName?: string
  nodeValPath?: string
  ctfEffectiveDayGte?: Day
  ctfEffectiveDayLte?: Day
  ctfStatus?: number | string
  ctfLevel?: string
  infCodes?: string
}

/** What requests call the record, by its kind. */
export type CertificateKey = `entCertificate${'Qualif' | 'Honor' | 'Credit' | 'Other'}Inf`

export type CertificateActions<Key extends CertificateKey> = RecordActions<'certificate', Key, EnterpriseCertificate, CertificateFilters>

type Kind<Name extends string, Key extends CertificateKey> = Below<
  `/lh-bidctr/uws/ent/ent_certificate_${Name}_mgr` | `/lh-bidctr/uws/pe/pe_certificate_${Name}_mgr`,
  CertificateActions<Key>
>

export interface CertificateServices extends
  Kind<'qualif', 'entCertificateQualifInf'>,
  Kind<'honor', 'entCertificateHonorInf'>,
  Kind<'credit', 'entCertificateCreditInf'>,
  Kind<'other', 'entCertificateOtherInf'> {}
