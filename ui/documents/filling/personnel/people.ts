/*
 * Describes the bidder's people to the record picker and draws the ticks that choose which of a
 * person's papers go into the bid. `entryOf` starts a picked person with every available paper
 * ticked, and the cells then change that `entry` in place while the row stays as it was. The entry
 * therefore has to be reactive for a tick to show at once.
 */
import { h, type VNodeChild } from 'vue'
import type { PersonRow } from '@/contract/bid-data/personnel'
import type { PersonnelEntry } from '@/contract/documents/fill-data'
import { entPersonList } from '@/ui/enterprise-data/requests'
import PaperTick from '../parts/PaperTick.vue'
import { toggled } from '../parts/toggled'
import type { RecordColumn, RecordSource } from '../records/source'

type Column = RecordColumn<PersonRow, PersonnelEntry>

export const personColumns: Column[] = [
  { label: '姓名', prop: 'projectUserInf.fullName', attrs: { width: 96 } },
  { label: '性别', prop: 'projectUserInf.sexName', attrs: { width: 64 } },
  { label: '职务', prop: 'projectUserInf.dutyName', attrs: { width: 128 } },
]

/** The service may leave out the list for somebody without certificates. */
export const certificatesOf = ({ projectUserCertificateList }: PersonRow) => projectUserCertificateList ?? []

/** A column in which a person's proof of social security or labour contract can be ticked, if there is one. */
const proof = (label: string, paper: string, images: 'socialSecImgList' | 'labContractImgList', choice: 'socialInsurance' | 'contracts', end?: 'labContractTimeEnd'): Column => ({
  label, prop: choice, attrs: { width: 152 },
  // Only the labour contract names an `end`, so the tick for social security gets no expiry time.
  // Without images there is nothing to tick, and a dash is shown.
  cell: ({ row, entry }) => row.projectUserInf[images]?.length
    ? h(PaperTick, { label: paper, expTime: end && row.projectUserInf[end], ticked: entry[choice], onClick: () => entry[choice] = !entry[choice] })
    : '-',
})

function certificatesToTick({ row, entry }: { row: PersonRow, entry: PersonnelEntry }): VNodeChild {
  const certificates = certificatesOf(row)
  if (!certificates.length) return '-'
  // `toggled` returns a new list, so `certId` is replaced and the old array stays unchanged. With
  // [5, 7] chosen, a click on 7 leaves [5], and a second click gives [7, 5].
  return certificates.map(({ id, ctfName, effectiveDate }) => h(PaperTick, {
    label: ctfName, expTime: effectiveDate, ticked: entry.certId.includes(id), onClick: () => entry.certId = toggled(entry.certId, id),
  }))
}

/**
 * In the status column, everything but 1 and 2 reads as 停用, a missing status included.
 */
const columns: Column[] = [
  ...personColumns,
  { label: '证书选择', prop: 'certId', attrs: { align: 'left', minWidth: 240 }, cell: certificatesToTick },
  proof('社保选择', '社保缴费证明', 'socialSecImgList', 'socialInsurance'),
  proof('劳动合同选择', '劳动合同', 'labContractImgList', 'contracts', 'labContractTimeEnd'),
  { label: '人员状态', prop: 'projectUserInf.userStatus', attrs: { width: 88 }, outputFormat: status => ({ 1: '正常', 2: '离职' })[Number(status)] ?? '停用' },
]

/** The bidder's people. The picker lists those with one of the given duties, or else all. */
export const people = (dutyList?: number[]): RecordSource<PersonRow, PersonnelEntry> => ({
  title: '项目人员',
  columns: () => columns,
  // Once `idList` is given, even an empty one, the duties are left out of the question. People
  // already picked are thus found whatever their duty is now.
  ask: (folder, { idList, ...paging }) => entPersonList(folder, { ...paging, ...idList ? { puIdList: idList } : { dutyList } }),
  idOf: ({ puId }) => puId,
  entryOf(row) {
    const { puId, socialSecImgList, labContractImgList } = row.projectUserInf
    // `personPerformanceList` starts empty, as nothing in the row is used to fill it. `!!` turns a
    // missing image list into false, so both flags are real booleans.
    return {
      puId,
      certId: certificatesOf(row).map(({ id }) => id),
      socialInsurance: !!socialSecImgList?.length,
      contracts: !!labContractImgList?.length,
      personPerformanceList: [],
    }
  },
  edit: { label: '编辑项目人员', page: 'projectPersonnel' },
})
