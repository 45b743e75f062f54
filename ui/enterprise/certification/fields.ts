/*
 * Describes the form for certifying a company as one ordered list, in which entries of type
 * `title` head the groups for company, legal person, bank account and operator. Where the form's
 * value differs from the service's, `inputFormat` converts what was stored and `outputFormat` what
 * is sent. An `outputFormat` may return a plain value, as for the end of the business term, or an
 * object whose keys name the properties to send, as the file fields do. That lets one control fill
 * several properties, as the identity card photos do.
 */
import type { CertificationForm } from '@/contract/companies/certification'
import { dateFault } from '@/ui/kit/controls/dates'
import { cityField, dictField } from '@/ui/kit/controls/entries'
import type { FormField } from '@/ui/kit/form/field'
import { storedFiles, type UploadFileItem } from '@/ui/kit/uploads/files'
import LhUpload from '@/ui/kit/uploads/LhUpload.vue'
import IdCardPhotos, { type IdCard } from './IdCardPhotos.vue'
import Paper from './Paper.vue'

/**
 * Shared by both `paper` fields; the one for the business licence puts a sentence of its own
 * before it.
 */
const photo = '照片所有信息需清晰可见，内容真实有效，不得做任何修改。照片支持jpg.jpeg.png格式，大小不超过2M'

/** A field for a single scan, which the service expects as a list of one file. */
const paper = (prop: keyof CertificationForm, label: string, attrs: object): FormField => ({
  prop, label, type: 'component', component: Paper, required: true, requiredPrompt: `请上传${label}`, attrs: { tip: `上传${label}`, ...attrs },
  default: {},
  // The control holds one file, not a list: [a] becomes a, and an empty list becomes {}, the same
  // as the field's default. The control thus gets an object even if nothing was uploaded.
  inputFormat: (files: UploadFileItem[]) => files[0] ?? {},
  // Turns the single file back into the list that the service expects, under the field's own name.
  // `prop` is a computed key because the same function serves several fields.
  outputFormat: (file: UploadFileItem) => ({ [prop]: storedFiles(file) }),
})

/**
 * Anything but the number 1 counts as long-term, even the string '1' or a missing value.
 * `inputFormat: Number` on `busiTermType` therefore matters: a stored '1' that stayed a string
 * would hide the end date of a fixed term.
 */
const isLongTerm = ({ busiTermType }: CertificationForm) => busiTermType !== 1

/** The fields of a company's certification. The photo of a document stands beside the fields that are copied from it. */
export const infoFields: FormField[] = [
  { prop: 'personal', type: 'title', label: '企业信息' },
  { prop: 'entName', label: '企业名称', required: true },
  { prop: 'entPhone', label: '联系方式', type: 'phone', required: true },
  paper('busiLicImgJsnary', '营业执照', { uploadUrl: '/lh-comp/uws/ent/auth/ent_busis_licimg_upload', advice: `上传营业执照图片;${photo}` }),
  { prop: 'entEmail', label: '企业邮箱', type: 'email', required: true },
  { prop: 'entCreditCode', label: '统一社会信用代码', type: 'credit-code', required: true },
  { prop: 'entRegion', label: '企业所在地', required: true, ...cityField() },
  { prop: 'entAddress', label: '企业注册地详细地址', required: true },
  { prop: 'entSetUpDate', label: '成立日期', type: 'date', required: true },
  { prop: 'busiTermType', label: '营业期限', type: 'select', required: true, default: 1, options: [{ value: 1, label: '固定日期' }, { value: 2, label: '长期' }], inputFormat: Number },
  {
    prop: 'busiTermEnd', label: '营业期限至', type: 'date', required: true, hidden: isLongTerm,
    // A wrong day in a hidden field isn't sent: the user couldn't correct it.
    outputFormat: (day: string, form: CertificationForm) => isLongTerm(form) && dateFault(day, 'date') ? '' : day,
  },
  { prop: 'entNature', label: '企业性质', required: true, ...dictField(6), inputFormat: String },
  { prop: 'entDesc', label: '企业简介', type: 'textarea', attrs: { maxlength: 500, showWordLimit: true } },
  {
    prop: 'otherMaterialJsonAry', label: '其他证明材料', type: 'component', component: LhUpload, default: [],
    attrs: {
      limit: 0, uploadUrl: '/lh-comp/uws/ent/auth/ent_other_meteria_upload', accept: '.png,.jpg,.jpeg',
      prompt: '特殊情况可上传作为佐证，如企业工商变更证明、官方红头文件、加盖公章证明等。大小不超过20M',
    },
    // Unlike a `paper` field, this one holds a list in the form as well, so nothing has to be
    // unwrapped on the way in.
    outputFormat: (files: UploadFileItem[]) => ({ otherMaterialJsonAry: storedFiles(files) }),
  },

  { prop: 'legalTitle', type: 'title', label: '法人信息' },
  { prop: 'legalName', label: '法定代表人', required: true },
  { prop: 'documentType', label: '证件类型', type: 'select', required: true, default: 1, options: [{ value: 1, label: '身份证' }] },
  {
    prop: 'idCardSlot', label: '法人身份证照', type: 'component', component: IdCardPhotos, required: true, default: {},
    rules: { required: true, trigger: 'change', message: '请上传法人身份证照', validator: (_, card: IdCard) => storedFiles([card.face ?? {}, card.emblem ?? {}]).length === 2 },
    // One control yields three properties: a photo for each side of the card, and a mark under the
    // field's own name. The mark is '1' only if both sides have a `fileId`. With only the face
    // uploaded, the emblem is sent as {} and the mark as ''. The validator above likewise asks for
    // two stored files, so it counts on `storedFiles` leaving out empty objects.
    outputFormat: ({ face, emblem }: IdCard) => ({
      legalIdcardFaceImgJsn: face ?? {}, legalIdcardEmblemImgJsn: emblem ?? {}, idCardSlot: face?.fileId && emblem?.fileId ? '1' : '',
    }),
  },
  { prop: 'legalCertifiNum', label: '法人身份证号', type: 'id-card', required: true },
  { prop: 'legalPhone', label: '法人联系方式', required: true },
  { prop: 'legalEmail', label: '法人电子邮箱', type: 'email', required: true },

  { prop: 'bankAccountInfo', type: 'title', label: '银行开户信息' },
  { prop: 'accountType', label: '账户类型', required: true, ...dictField('bankAccountType'), inputFormat: String },
  { prop: 'accountName', label: '开户名称', required: true },
  paper('accountLicenceForOpenJsonary', '开户许可证', { uploadUrl: '/lh-comp/uws/ent/upload/img/single', code: 'OPEN_LICENCE', advice: photo }),
  { prop: 'accountNumber', label: '银行账号', type: 'bank-input', required: true },
  { prop: 'accountBankName', label: '开户分支行(全称)', required: true },

  { prop: 'operatorInfo', type: 'title', label: '经办人信息' },
  { prop: 'operatorName', label: '经办人姓名', required: true },
  { prop: 'operatorPhone', label: '经办人联系方式', type: 'phone', required: true },
  { prop: 'operatorIdcard', label: '经办人身份证号', type: 'id-card', required: true },
]
