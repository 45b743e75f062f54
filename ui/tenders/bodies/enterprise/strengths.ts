/*
 * Describes the tabs about an enterprise: for each the request for its rows, the columns, and in
 * some cases search fields or a split into several tables. `strengthsOf` takes a getter, which
 * each request calls when it is sent, so the same descriptions still serve after the enterprise
 * has changed. `useStrength` takes one description, merges the last search with the paging and
 * passes both to `request`. The enterprise's own fields are spread in after that question, so a
 * search can't overwrite them.
 */
import { get } from 'lodash-es'
import type { Id, Paging, ResponseEnvelope } from '@/contract/envelope'
import {
  administrativeStaff, administrativeStaffSelect, obtainCreditScore, qualificationLevel, queryTenderCooperationAgent,
  queryTenderCooperationBuild, registeredPersonnel, registrationCategorySelect,
} from '@/ui/core/api/market'
import { getTencentList } from '@/ui/core/api/tenders'
import { cityField, dictField } from '@/ui/kit/controls/entries'
import type { SearchField } from '@/ui/kit/search/fields'
import type { TableField } from '@/ui/kit/table/fields'

/** Rows of all kinds share this type, so their keys aren't checked. */
type Column = TableField<object, string>

/** What speaks for an enterprise, each kind under a tab of its own. */
export interface Strength {
  value: string
  label: string
  /** Tells the user where the data comes from. */
  source: string
  /**
   * The question also carries whatever was searched for. The answer may lack `list` or `total`,
   * and `total` may be a string, so callers have to cope with all of these.
   */
  request: (question: Paging) => Promise<ResponseEnvelope<{ list?: object[] | null, total?: number | string }>>
  columns: Column[]
  searchFields?: SearchField[]
  /** The rows come all at once, and are shown in these tables. */
  tables?: { value: number, label: string }[]
}

interface Enterprise {
  entId: Id
  name: string
}

const MARKET = '注：以下数据来源于全国建筑市场监管公共服务平台'
const PROVINCE = '福建省建设行业信息公开平台'

const column = (prop: string, label: string, attrs?: Column['attrs']): Column => ({ prop, label, attrs })
/**
 * One object shared by all the tabs, so it must not be changed for the sake of a single table.
 */
const index: Column = { type: 'index' }

/** The service takes a list of values, the form offers a single one. */
const single = (prop: string): SearchField => ({
  prop,
  // With `projTypeList` as `prop`, the value `'a'` is sent as `{ projTypeList: ['a'] }`. An empty
  // value gives `null`, not a list with an empty string in it.
  outputFormat: (value?: string) => value ? { [prop]: [value] } : null,
  // The way back: `['a']` becomes `'a'`, and a missing or empty list becomes `undefined`, as
  // lodash's `get` doesn't throw on either.
  inputFormat: list => get(list, 0),
})

export function strengthsOf(enterprise: () => Enterprise): Strength[] {
  // Some services find the enterprise by its id, others by its name, and that under one of two
  // keys. A request has to spread in the helper that fits its service.
  const entId = () => ({ entId: enterprise().entId })
  const name = () => ({ name: enterprise().name })
  const tenderCorpName = () => ({ tenderCorpName: enterprise().name })

  // Shared by the two staff tabs, which differ only in the label of the category and in the
  // service that lists its choices.
  const staffFields = (category: string, request: typeof registrationCategorySelect): SearchField[] => [
    { prop: 'managerName', label: '人员姓名' },
    {
      prop: 'registeredCategory', label: category, type: 'select',
      // The name is read when the choices are requested, not when the field is defined, so they
      // belong to the enterprise of that moment.
      request: () => request(name()), requestDataKey: 'data', props: { value: 'path', label: 'type' },
    },
    { prop: 'certificateNo', label: '证书号' },
  ]

  return [
    {
      value: 'qualificationLevel', label: '资质等级', source: MARKET,
      request: question => qualificationLevel({ ...question, ...entId() }),
      columns: [
        index,
        column('qualificationType', '资质类型', { minWidth: 120 }),
        column('qualificationName', '资质名称', { minWidth: 300 }),
        column('certificateNo', '证书号'),
        column('dateOfIssue', '发证日期'),
        column('validityPeriod', '有效期'),
        column('issuingAuthority', '发证机关', { width: 200, fixed: 'right' }),
      ],
    },
    {
      value: 'projectPerformance', label: '项目业绩', source: MARKET,
      // `noticeTypeList` stands last, so nothing in the question can widen this tab to other types
      // of notices.
      request: question => getTencentList({ ...question, ...entId(), noticeTypeList: [11] }),
      columns: [
        index,
        column('projSecId', '招标项目编号', { width: 160 }),
        column('projName', '招标项目名称', { minWidth: 300 }),
        column('bidOpenAddrRegionFullName', '项目属地', { width: 140 }),
        column('projTypeName', '项目分类', { width: 140 }),
        // Always empty, since the service doesn't tell who led a project.
        column('', '项目负责人', { width: 140 }),
        column('bidAwardAmt', '中标金额（万元）', { width: 140 }),
      ],
      searchFields: [
        { prop: 'projName', label: '项目名称' },
        { label: '项目属地', ...cityField({ anyLevel: true }), ...single('bidOpenAddrRegionCodeList') },
        { label: '项目分类', ...dictField('projBuildType'), ...single('projTypeList') },
      ],
    },
    {
      value: 'registeredPersonnel', label: '注册人员', source: `${MARKET}和${PROVINCE}`,
      request: question => registeredPersonnel({ ...question, ...name() }),
      columns: [
        index,
        column('name', '姓名'),
        column('idCard', '身份证号'),
        column('registeredCategory', '注册类别'),
        column('registeredMajor', '注册专业'),
        column('certificateNo', '证书号（执业印章号）'),
        column('dateOfIssue', '发证日期'),
      ],
      searchFields: staffFields('注册类别', registrationCategorySelect),
    },
    {
      value: 'administrativeStaff', label: '管理人员', source: `注：以下数据来源于${PROVINCE}`,
      request: question => administrativeStaff({ ...question, ...name() }),
      columns: [
        index,
        column('name', '姓名'),
        column('certificateCategory', '岗位证书类别'),
        column('certificateNo', '岗位证书编号', { width: 250 }),
        column('dateOfIssue', '发证日期'),
        column('validityPeriod', '有效期', { fixed: 'right' }),
      ],
      searchFields: staffFields('岗位证书类别', administrativeStaffSelect),
    },
    {
      value: 'creditScore', label: '信用分', source: MARKET,
      // This service answers with two lists instead of rows and a total. They are joined into one
      // here, and `table` on each row matches a `value` in `tables` below: 0 for housing, 1 for
      // landscaping.
      request: async (question) => {
        const reply = await obtainCreditScore({ ...question, ...name() })
        // Without `data`, both lists are `undefined`. Either can also be `null`, which a default
        // in this pattern wouldn't catch, hence the `?? []` at each use.
        const { housingMunicipalCreditScoreVo: housing, landscapingCreditScoreVo: landscaping } = reply.data ?? {}
        // Two housing rows and one landscaping row give three rows with `table` 0, 0 and 1, and a
        // total of 3.
        const list = [
          // The two tables name the same two scores differently.
          ...(housing ?? []).map(({ aa, bb, ...score }) => ({ ...score, table: 0, contractPerformance: aa, engineeringQualityCredit: bb })),
          ...(landscaping ?? []).map(score => ({ ...score, table: 1 })),
        ]
        // Gives the answer the shape that `useStrength` reads, and keeps the other fields of the
        // reply as they came.
        return { ...reply, data: { list, total: list.length } }
      },
      tables: [{ value: 0, label: '市政房屋' }, { value: 1, label: '园林绿化' }],
      columns: [
        index,
        column('type', '专业'),
        column('totalScore', '信用分'),
        column('rank', '福建省排名'),
        column('usualBehavior', '通常行为'),
        column('contractPerformance', '合同履约'),
        column('engineeringQualityCredit', '质量安全文明'),
        column('quarter', '季度'),
        column('years', '年份'),
      ],
    },
    {
      value: 'cooperativeTenderer', label: '合作招标人', source: MARKET,
      request: question => queryTenderCooperationBuild({ ...question, ...tenderCorpName() }),
      columns: [index, column('buildCorpName', '招标人名称'), column('prjNumCnt', '项目数'), column('tenderMoneySum', '累计中标投资（万元）')],
    },
    {
      value: 'cooperativeBiddingAgency', label: '合作招标代理', source: MARKET,
      request: question => queryTenderCooperationAgent({ ...question, ...tenderCorpName() }),
      columns: [index, column('agencyCorpName', '招标代理名称'), column('prjNumberTenderee', '项目数'), column('tenderMoneySum', '累计中标金资（万元）')],
    },
  ]
}
