/*
 * Describes the three separately saved parts of a company's record: basic information, business
 * licence and bank account. Each section joins a `read` that prepares the stored record, a
 * `fields` function that builds the form for it, and the request that saves it. The names in
 * `read` and `fields` have to agree, above all for the date ranges, which `withTerm` stores under
 * the same `RANGE` key that the form's range field uses.
 */
import type { EnterpriseInformation } from '@/contract/bid-data/enterprise'
import type { Id } from '@/contract/envelope'
import { isRounded } from '@/ui/core/utils/written'
import { dictField } from '@/ui/kit/controls/entries'
import type { FormField } from '@/ui/kit/form/field'
import PersonSelect from '../PersonSelect.vue'
import { pictures } from '../records/fields'
import { RANGE, termFields, withTerm } from '../records/term'
import { saveEnterpriseAccount, saveEnterpriseInfo, saveEnterpriseLicense } from '../requests'
import { pictureTarget } from '../upload-targets'

export type SectionName = 'base' | 'business' | 'account'

interface Section {
  value: SectionName
  label: string
  /**
   * Only the business section uses `legal`: it hands it to the person picker as `stored`.
   */
  fields: (entId?: Id, legal?: { value?: Id, label: string }) => FormField[]
  /** Turns the stored record into values for the section's form. */
  read: (record: EnterpriseInformation) => object
  save: typeof saveEnterpriseInfo | typeof saveEnterpriseLicense | typeof saveEnterpriseAccount
}

const text = (prop: string, label: string, required = false): FormField => ({ prop, label, required })
/**
 * The unit is shown behind the input and defaults to people; the registered capital replaces it
 * with "万元".
 */
const number = (prop: string, label: string, unit = '人'): FormField => ({ prop, label, type: 'input-number', attrs: { append: unit, min: 0 } })
/**
 * Without a `limit`, `undefined` is passed on and the default of 5 in `pictures` applies. `span`
 * comes after the spread so that the field keeps its 24 columns whatever `pictures` sets.
 */
const images = (prop: string, label: string, entId?: Id, limit?: number): FormField => ({ ...pictures(prop, label, pictureTarget(entId, 'information'), limit), span: 24 })

/** The sections of a company's description of itself. Each is saved separately. */
export const sections: Section[] = [
  {
    value: 'base',
    label: '基本信息',
    save: saveEnterpriseInfo,
    // Adds the range if at least one day is stored: a start of 2020-01-01 without an end gives
    // `['2020-01-01', '']`. With neither, the record gets no range at all.
    read: record => withTerm(record, 'safetyLicenseStart', 'safetyLicenseEnd'),
    fields: entId => [
      text('enterpriseName', '企业名称', true),
      { prop: 'enterpriseScale', label: '企业规模', ...dictField(8) },
      { prop: 'companyType', label: '行业分类', ...dictField(9) },
      { prop: 'enterpriseType', label: '企业类型', ...dictField(6) },
      text('enterpriseAddress', '公司地址'), text('postalCode', '邮政编码'), text('enterpriseContacts', '联系人', true), text('mobile', '联系电话', true),
      number('bidStaffTotal', '投标员工总人数'), number('bidSeniorTotal', '投标高级职称人数'), number('bidIntermediateTotal', '投标中级职称人数'),
      number('bidPrimaryTotal', '投标初级职称人数'), number('bidMechanicTotal', '投标技工人数'), number('bidProjectManagerTotal', '投标项目经理人数'),
      text('faxNo', '传真'), text('enterpriseWebsite', '公司网址'),
      { prop: RANGE, label: '安全生产许可证有效期', type: 'datetotimerange', startProp: 'safetyLicenseStart', endProp: 'safetyLicenseEnd' },
      images('orgStructureImgList', '组织架构', entId), images('safetyLicenseImgList', '安全生产许可证', entId),
    ],
  },
  {
    value: 'business',
    label: '营业执照',
    save: saveEnterpriseLicense,
    // The licence names the company type differently: the basic information has a `companyType` as well, with other codes.
    read: ({ licenceCompanyType, ...record }) => withTerm(
      { ...record, companyType: licenceCompanyType ?? record.companyType, puId: Number(record.puId) || '' }, 'businessStartDate', 'businessEndDate',
    ),
    // `puId` arrives here as a number or as an empty string: `read` turns "12" into 12, and 0, a
    // missing id or text that is no number into ''. The picture field takes a single file, and its
    // own rule demands an array with at least one entry, since an empty list is what the field
    // starts with.
    fields: (entId, legal) => [
      {
        ...images('busiLicenseImgList', '营业执照', entId, 1),
        rules: { required: true, type: 'array', min: 1, message: '请上传营业执照', trigger: 'change' },
      },
      { prop: 'enterpriseCreditCode', label: '社会统一信用代码', type: 'credit-code', required: true },
      number('enterpriseRegisterCapital', '注册资金', '万元'),
      { prop: 'companyType', label: '公司类型', required: true, ...dictField(6) },
      { prop: 'puId', label: '法定代表人', type: 'component', component: PersonSelect, selectType: true, attrs: { among: { hasLegal: true }, stored: legal } },
      text('companyAddress', '住所'), text('registrationAuthority', '登记机关'),
      { prop: 'registrationDate', label: '登记时间', type: 'date' }, { prop: 'foundDate', label: '成立时间', type: 'date' },
      ...termFields({
        kind: 'businessEndType', start: 'businessStartDate', end: 'businessEndDate', required: true,
        words: { kind: '是否长期营业', days: '营业时间', day: '请选择营业开始时间', ends: ['请选择营业开始时间', '请选择营业截止时间'] },
      }),
      { prop: 'enterpriseBusinessScope', label: '经营范围', type: 'textarea', span: 24 },
    ],
  },
  {
    value: 'account',
    label: '开户信息',
    save: saveEnterpriseAccount,
    // Nothing is renamed and there is no date range, so the record fits the form as it is.
    read: record => record,
    // The account number has two rules on blur: the first catches an empty field, the second
    // refuses a number for which `isRounded` answers true.
    fields: entId => [
      text('bankFullname', '开户银行', true),
      {
        ...text('bankAccountNo', '银行卡号', true),
        rules: [
          { required: true, message: '请输入银行卡号', trigger: 'blur' },
          { validator: (_, number: string) => !isRounded(number), message: '请输入正确的银行卡号', trigger: 'blur' },
        ],
      },
      text('bankAddress', '银行地址'),
      { prop: 'bankMobile', label: '银行电话', type: 'phone' }, images('bankInfImgList', '开户附件', entId),
    ],
  },
]
