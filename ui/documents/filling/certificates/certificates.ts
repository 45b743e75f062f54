/*
 * Describes a company's certificates to the record picker: its tabs, the columns of each tab, how
 * rows are fetched and what a bid keeps of a picked certificate, which is its id alone. The value
 * of the chosen tab comes back as `kind` in `columns` and `ask`, so it is made a number again
 * after `Object.entries` has turned the keys into strings.
 */
import { h } from 'vue'
import type { EnterpriseCertificate } from '@/contract/bid-data/certificates'
import type { Id } from '@/contract/envelope'
import { CERTIFICATE_HONOR, CERTIFICATE_QUALIFICATION } from '@/ui/core/constants/enterprise-records'
import { certificateKinds, type CertificateKind } from '@/ui/enterprise-data/kinds'
import { entCertificateList } from '@/ui/enterprise-data/requests'
import ItemTag from '../parts/ItemTag.vue'
import type { RecordColumn, RecordSource } from '../records/source'

/** The columns that only one kind of certificates has, by kind. */
const own: { [Kind in CertificateKind]?: RecordColumn<EnterpriseCertificate>[] } = {
  [CERTIFICATE_QUALIFICATION]: [{
    label: '资质类别及等级', prop: 'companyQualifTypeList', attrs: { minWidth: 240 },
    // One certificate can hold several levels, each drawn on a line of its own. A missing list and
    // an empty one both give a dash.
    cell: ({ row }) => row.companyQualifTypeList?.length ? row.companyQualifTypeList.map(({ ctfLevelName }) => h('div', ctfLevelName)) : '-',
  }],
  [CERTIFICATE_HONOR]: [{ label: '证书等级', prop: 'ctfLevelName' }],
}

/** Shows when a certificate expires, with a warning if that is near: the stored status is only what somebody once entered. */
function validity({ ctfEffectiveType, ctfEffectiveDate }: EnterpriseCertificate) {
  // Type 1 passes an empty expiry time, so the tag still shows the date but has nothing to warn
  // about.
  return ctfEffectiveDate ? h(ItemTag, { label: ctfEffectiveDate, expTime: ctfEffectiveType === 1 ? '' : ctfEffectiveDate }) : '-'
}

export const certificates: RecordSource<EnterpriseCertificate, Id> = {
  title: '添加证书',
  kinds: Object.entries(certificateKinds).map(([kind, { label }]) => ({ label, value: Number(kind) })),
  // A kind without columns of its own falls back to an empty list, since spreading undefined into
  // an array would throw.
  columns: (kind: CertificateKind) => [
    { label: '证书编号', prop: 'ctfCode', attrs: { width: 160 } },
    { label: '证书名称', prop: 'ctfName', attrs: { align: 'left', minWidth: 200 } },
    ...own[kind] ?? [],
    { label: '有效时间', prop: 'ctfEffectiveDate', attrs: { width: 128 }, cell: ({ row }) => validity(row) },
    { label: '证书状态', prop: 'ctfStatus', type: 'ctfStatus', attrs: { width: 104 } },
  ],
  ask: (folder, question, kind: CertificateKind) => entCertificateList(folder, kind, question),
  idOf: id => id,
  entryOf: ({ id }) => id,
  edit: { label: '编辑项目证书', page: 'certificate', stays: true },
}
