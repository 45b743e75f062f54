/*
 * Builds the search fields and the form fields for certificates, both chosen by the kind of
 * certificate. Small constants for number, name, validity and status are shared between the kinds,
 * and the status field serves search and form alike. In the form, qualifications and honours ask
 * for more than the other two kinds: more required fields and more attachments.
 */
import type { CertificateFilters } from '@/contract/bid-data/certificates'
import type { Id } from '@/contract/envelope'
import { CERTIFICATE_HONOR, CERTIFICATE_QUALIFICATION, CTF_STATUS } from '@/ui/core/constants/enterprise-records'
import { dictField, dictTreeField } from '@/ui/kit/controls/entries'
import type { FormField } from '@/ui/kit/form/field'
import type { SearchField } from '@/ui/kit/search/fields'
import type { CertificateKind } from '../kinds'
import { pictures } from '../records/fields'
import { termFields } from '../records/term'
import { certificateTarget } from '../upload-targets'
import LhQualificationCertificate from './LhQualificationCertificate.vue'

/**
 * `Object.entries` gives the keys as strings, so they are turned back into numbers for the
 * options' values: "1" becomes 1.
 */
const states = Object.entries(CTF_STATUS).map(([value, state]) => ({ value: Number(value), label: state!.name }))
const state = { prop: 'ctfStatus', label: '证书状态', type: 'select', options: states } as const

type Search = SearchField<keyof CertificateFilters>

const code: Search = { prop: 'ctfCode', label: '证书编号' }
const name: Search = { prop: 'ctfName', label: '证书名称' }
const validity: Search = { type: 'daterange', label: '有效时间', startProp: 'ctfEffectiveDayGte', endProp: 'ctfEffectiveDayLte' }

/** The search fields for each kind of certificates. */
export function certificateSearch(kind: CertificateKind): Search[] {
  switch (kind) {
    case CERTIFICATE_QUALIFICATION: return [code, { prop: 'nodeValPath', label: '资质类别', ...dictTreeField('buildCpnyQualifType') }, validity, state, name]
    case CERTIFICATE_HONOR: return [code, { prop: 'infCodes', label: '资质类别' }, validity, state, { prop: 'ctfLevel', label: '证书等级', ...dictField(7) }]
    // Integrity and other certificates have nothing of their own to search by.
    default: return [code, name, validity, state]
  }
}

/** The form fields for each kind of certificates. */
export function certificateFields(kind: CertificateKind, entId?: Id): FormField[] {
  // Decides four things below: whether number and issuing authority are required, how the first
  // attachment is labelled, and whether the two further picture fields exist.
  const isProof = kind === CERTIFICATE_QUALIFICATION || kind === CERTIFICATE_HONOR
  const target = certificateTarget(entId, kind)
  // Spreading an empty array leaves a field out altogether instead of hiding it. An honour thus
  // gets 11 fields, three of them from `termFields` and three for pictures; an integrity
  // certificate gets 8, with one for pictures.
  return [
    { prop: 'ctfName', label: '证书名称', required: true },
    { prop: 'ctfCode', label: '证书编号', required: isProof },
    ...kind === CERTIFICATE_HONOR ? [{ prop: 'ctfLevel', label: '证书等级', required: true, ...dictField(7) }] : [],
    state,
    ...kind === CERTIFICATE_QUALIFICATION
      ? [{ prop: 'companyQualifTypeList', label: '资质类别及等级', type: 'component' as const, component: LhQualificationCertificate, default: [], required: true }]
      : [],
    { prop: 'ctfAuthOrg', label: '发证机关', required: isProof },
    ...termFields({ kind: 'ctfEffectiveType', start: 'ctfAuthDate', end: 'ctfEffectiveDate', required: true }),
    pictures('ctfImgList', isProof ? '正文附件' : '证书附件', target),
    ...isProof ? [pictures('ctfCopyImgList', '副本附件', target), pictures('ctfProveImgList', '证明材料附件', target)] : [],
  ]
}
