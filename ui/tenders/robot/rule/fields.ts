import { omit } from 'lodash-es'
import type { RobotRule } from '@/contract/tenders/robot'
import { tradingCenterList } from '@/ui/core/api/tenders'
import { dataOf } from '@/ui/core/request/request'
import { useAreaStore } from '@/ui/core/stores/area'
import type { FormField } from '@/ui/kit/form/field'
import { useRobot } from '../useRobot'
import EnterpriseQualification, { type Qualifications } from './EnterpriseQualification.vue'
import Keyword, { type Keywords } from './Keyword.vue'
import LhCheckbox from './LhCheckbox.vue'
import ProjectClass from './ProjectClass.vue'

interface RuleForm extends Partial<Omit<RobotRule, 'projKeywordsList'>> {
  projKeywordsList: Keywords
  /** Two fields of the rule that are entered together. */
  qualifications: Qualifications
}

const MOST_QUALIFICATIONS = 5

/** A choice of several from groups. Choosing a whole group chooses all that is in it. */
const several = (names: { value: string, label: string, children: string }, placeholder: string) => ({
  type: 'cascader' as const,
  default: [],
  attrs: { placeholder, collapseTags: true, props: { ...names, multiple: true, emitPath: false } },
})

const oneOf = (...labels: string[]) => ({
  type: 'component' as const,
  component: LhCheckbox,
  default: undefined,
  attrs: { singleChoice: true, list: labels.map((label, at) => ({ label, value: at + 1 })) },
})

async function centres() {
  const groups = dataOf(await tradingCenterList())
  return { data: groups.map(({ regionCode, regionName, items }) => ({ centerCode: regionCode, centerName: regionName, items })) }
}

/** An entry that isn't added yet would be lost. That is checked when the rule is saved, not already when the user leaves the box to click "添加". */
const trigger = 'submit'

/** How many entries can still be added. Before the first rule, the service may not have told the limit. */
const left = (most?: number | null, added?: unknown[] | null) => most == null ? '' : `（还可添加${most - (added?.length ?? 0)}个）`

/** The form fields of the robot's rule. Their codes differ from those of the notice search. */
export const fields: FormField<RuleForm>[] = [
  { prop: 'cfgName', label: '方案名称', attrs: { maxlength: 50 } },
  {
    prop: 'projCityList', label: '地区选择', request: async () => ({ data: await useAreaStore().getRegion() }),
    ...several({ value: 'regionCode', label: 'regionName', children: 'subNodeList' }, '请选择（未选择地区则默认全国）'),
  },
  {
    prop: 'projCenterList', label: '交易中心选择', request: centres,
    ...several({ value: 'centerCode', label: 'centerName', children: 'items' }, '请选择（未选择交易中心则默认全国）'),
  },
  {
    prop: 'qualifications', label: ({ qualifications }) => `匹配企业资质${left(MOST_QUALIFICATIONS, qualifications.companyQualifTypeList)}`,
    type: 'component', component: EnterpriseQualification, default: {}, attrs: { most: MOST_QUALIFICATIONS },
    rules: { trigger, message: '请点击「添加」加入所选资质，或清除选择', validator: (_, { picked }: Qualifications) => !picked }, outputFormat: (rule: Qualifications) => omit(rule, 'picked'),
  },
  {
    prop: 'projKeywordsList', label: ({ projKeywordsList }) => `匹配关键字${left(useRobot().robotConfig.value.keywordNum, projKeywordsList.added)}`,
    type: 'component', component: Keyword, default: { added: [], typed: '' },
    rules: { trigger, message: '请点击「添加」加入该关键词，或清空输入框', validator: (_, { typed }: Keywords) => !typed.trim() },
    inputFormat: (added: string[]) => ({ added, typed: '' }), outputFormat: ({ added }: Keywords) => added,
  },
  { prop: 'searchScope', label: '搜索范围', ...oneOf('全文', '标题') },
  { prop: 'ifLike', label: '关键词匹配方式', ...oneOf('模糊', '精确') },
  {
    prop: 'bidFlowStepStatus', label: '信息类型（可多选）', type: 'component', component: LhCheckbox, default: [],
    attrs: { list: [{ label: '招标公告', value: 1 }, { label: '中标公告', value: 5 }] },
  },
  { prop: 'projTypeList', label: '项目分类（可多选）', type: 'component', component: ProjectClass, default: [] },
]
