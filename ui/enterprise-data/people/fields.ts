/*
 * Holds the choices, search fields and form fields for a company's people. The search list is a
 * constant, while the form is built by a function, because its two identity card pictures need an
 * upload target that depends on the data folder. Several fields convert their value on the way in
 * or out through `inputFormat` and `outputFormat`.
 */
import type { PersonSearch } from '@/contract/bid-data/personnel'
import type { Id } from '@/contract/envelope'
import type { FileRef } from '@/contract/files'
import { certificateMajor } from '@/ui/core/api/reference'
import { PERSONNEL_TYPE_POST, PERSONNEL_TYPE_REGISTER, PERSONNEL_TYPE_THREE_INITIALS } from '@/ui/core/constants/enterprise-records'
import { handleSingleFileReceive, handleSingleFileSend } from '@/ui/core/utils/files'
import { readCode } from '@/ui/core/utils/written'
import { dictField, dictTreeField } from '@/ui/kit/controls/entries'
import type { FormField } from '@/ui/kit/form/field'
import type { SearchField } from '@/ui/kit/search/fields'
import { pictures } from '../records/fields'
import { pictureTarget } from '../upload-targets'

export const personKinds = [
  { value: PERSONNEL_TYPE_REGISTER, label: '注册类人员' },
  { value: PERSONNEL_TYPE_POST, label: '岗位类人员' },
  { value: PERSONNEL_TYPE_THREE_INITIALS, label: '三类人员' },
]

/**
 * Shared by search and form, so a new state appears in both.
 */
export const personStates = [{ value: 1, label: '正常' }, { value: 2, label: '离职' }, { value: 3, label: '停用' }]

/**
 * The specialties are the one list fetched by a request of its own, with `infCode` as value and
 * `specialtyName` as label. The identity number passes through `readCode` before it is sent, with
 * an empty string in place of an undefined one.
 */
export const personSearch: SearchField<keyof PersonSearch>[] = [
  { prop: 'fullName', label: '姓名' },
  { prop: 'nodeValPath', label: '证书类型', ...dictTreeField('buildStaffQualifType') },
  { prop: 'specialtyCode', label: '证书专业', type: 'select', request: () => certificateMajor(), requestDataKey: 'data', props: { value: 'infCode', label: 'specialtyName' } },
  { prop: 'userStatus', label: '人员状态', type: 'select', options: personStates },
  { prop: 'duty', label: '职务', ...dictField(1) },
  { prop: 'idcard', label: '身份证', outputFormat: (code = '') => readCode(String(code)) },
  { prop: 'mobile', label: '联系方式', type: 'mobile' },
]

export function personFields(entId?: Id): FormField[] {
  /** The upload field works with a list, but the record holds a single file. */
  const side = (prop: string, label: string): FormField => ({
    ...pictures(prop, label, pictureTarget(entId, 'identityCard'), 1),
    inputFormat: (file: FileRef) => handleSingleFileReceive(file),
    // Returns an object keyed by the field's own name, so the single file goes back under the
    // property it was read from.
    outputFormat: (files: FileRef[]) => ({ [prop]: handleSingleFileSend(files) }),
  })
  // A status that was cleared is sent as null, not as an empty string or undefined. `hasLegal`
  // starts at 2, "否", so a new person is not a legal representative unless the user says so.
  return [
    { prop: 'refCtfType', label: '归属', type: 'radio-group', options: personKinds, required: true },
    { prop: 'fullName', label: '姓名', required: true },
    { prop: 'sex', label: '性别', type: 'radio-group', options: [{ value: 1, label: '男' }, { value: 2, label: '女' }] },
    { prop: 'idCard', label: '身份证号', type: 'id-card' },
    { prop: 'mobile', label: '联系方式', type: 'mobile' },
    { prop: 'address', label: '详细地址' },
    { prop: 'duty', label: '职务', required: true, ...dictField(1) },
    { prop: 'hasLegal', label: '是否法人', type: 'select', options: [{ value: 1, label: '是' }, { value: 2, label: '否' }], default: 2, required: true },
    { prop: 'userStatus', label: '人员状态', type: 'select', options: personStates, outputFormat: status => status || null },
    side('idcardHeadImg', '身份证人像面'),
    side('idcardEmblemImg', '身份证国徽面'),
  ]
}
