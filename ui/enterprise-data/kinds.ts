import type { AchievementImages } from '@/contract/bid-data/achievements'
import type { CertificateKey } from '@/contract/bid-data/certificates'
import {
  ACHIEVEMENT_CONSTRUCTION, ACHIEVEMENT_DESIGN, ACHIEVEMENT_SUPERVISION, ACHIEVEMENT_SURVEY,
  CERTIFICATE_HONOR, CERTIFICATE_INTEGRITY, CERTIFICATE_OTHER, CERTIFICATE_QUALIFICATION,
  PROJECT_STATUS_ACCEPTED, PROJECT_STATUS_NOT_ACCEPTED, PROJECT_STATUS_ON,
} from '@/ui/core/constants/enterprise-records'

export type CertificateKind = 0 | 1 | 2 | 3

export interface CertificateFamily {
  label: string
  /** How the service's paths name the kind. */
  segment: 'qualif' | 'honor' | 'credit' | 'other'
  /** The key under which requests send the certificate. */
  key: CertificateKey
  /** Sent with each uploaded picture, to say what it belongs to. */
  code: string
}

/** The kinds of certificates, in the order of their tabs. */
export const certificateKinds: Readonly<Record<CertificateKind, CertificateFamily>> = {
  [CERTIFICATE_QUALIFICATION]: { label: '资质证书', segment: 'qualif', key: 'entCertificateQualifInf', code: 'PE_ENT_CERTIFICATE_QUALIF' },
  [CERTIFICATE_HONOR]: { label: '荣誉证书', segment: 'honor', key: 'entCertificateHonorInf', code: 'PE_ENT_CERTIFICATE_HONNER' },
  [CERTIFICATE_INTEGRITY]: { label: '诚信证书', segment: 'credit', key: 'entCertificateCreditInf', code: 'PE_ENT_CERTIFICATE_CREDIT' },
  [CERTIFICATE_OTHER]: { label: '其他证书', segment: 'other', key: 'entCertificateOtherInf', code: 'PE_ENT_CERTIFICATE_OTHER' },
}

/** The kinds of past projects, in the order of their tabs. */
export const achievementKinds = [
  { label: '施工', value: ACHIEVEMENT_CONSTRUCTION },
  { label: '设计', value: ACHIEVEMENT_DESIGN },
  { label: '监理', value: ACHIEVEMENT_SUPERVISION },
  { label: '勘察', value: ACHIEVEMENT_SURVEY },
] as const

export const projectStates: { readonly [status: number]: { name: string, color: string } | undefined } = {
  [PROJECT_STATUS_ON]: { name: '施工中', color: '#FF8B00' },
  [PROJECT_STATUS_NOT_ACCEPTED]: { name: '未验收', color: '#3450FF' },
  [PROJECT_STATUS_ACCEPTED]: { name: '已验收', color: '#34CD44' },
}

/** Names for the attachments of a past project, in the order in which lists show them. The form has longer names for some. */
export const attachmentLabels: { field: keyof AchievementImages, label: string }[] = [
  { field: 'engSurveyContractImgList', label: '勘察合同书' },
  { field: 'engSurveyPreviewImgList', label: '勘察报告封面' },
  { field: 'projAcceptAchieveImgList', label: '验收成果报' },
  { field: 'projCertificateHonorImgList', label: '获奖证书' },
  { field: 'projConstructPermitImgList', label: '施工许可' },
  { field: 'projContractEntrustImgList', label: '合同委托单' },
  { field: 'projDesignContractImgList', label: '设计合同书' },
  { field: 'projEndCertifImgList', label: '竣工验收证明' },
  { field: 'projWinBidAnnImgList', label: '中标通知书' },
  { field: 'workPlanImgList', label: '施工图审查合格书' },
]
