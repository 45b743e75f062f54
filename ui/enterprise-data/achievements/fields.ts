/*
 * Builds the form for a company's past projects as a list of field descriptions that depends on
 * the kind of project. Small helpers make the recurring fields, and `achievementFields` joins them
 * in a separate order for each kind. The stored record serves only the fields that choose a
 * person, which need a name to go with the id.
 */
import type { Achievement } from '@/contract/bid-data/achievements'
import type { Id } from '@/contract/envelope'
import {
  ACHIEVEMENT_CONSTRUCTION, ACHIEVEMENT_DESIGN, ACHIEVEMENT_SUPERVISION, ACHIEVEMENT_SURVEY,
} from '@/ui/core/constants/enterprise-records'
import { dictField } from '@/ui/kit/controls/entries'
import type { FormField } from '@/ui/kit/form/field'
import { projectStates } from '../kinds'
import PersonSelect from '../PersonSelect.vue'
import { pictures } from '../records/fields'
import { RANGE } from '../records/term'
import { pictureTarget } from '../upload-targets'

/**
 * `Object.entries` gives the keys as strings, so they are turned back into numbers for the
 * options.
 */
export const stateOptions = Object.entries(projectStates).map(([value, state]) => ({ value: Number(value), label: state!.name }))

/** Codes of the duties whose holders can be named as a project's manager, supervisor or technical head. */
export const MANAGERS = [1, 3, 4]
/**
 * Built from `MANAGERS`, so a duty added there also becomes eligible for supervisors.
 */
export const SUPERVISORS = [...MANAGERS, 16]
export const TECHNICIANS = [2]

type Key = keyof Achievement

const text = (prop: Key, label: string, required = false): FormField => ({ prop, label, required })
const area = (prop: Key, label: string, attrs?: { placeholder: string }): FormField => ({ prop, label, type: 'textarea', attrs })
/**
 * Amounts can't be negative. The unit comes last and defaults to 万元, so a field with another unit,
 * such as the area in 平方米, has to spell out `required` too.
 */
const amount = (prop: Key, label: string, required = false, unit = '万元'): FormField => ({ prop, label, type: 'input-number', required, attrs: { append: unit, min: 0 } })

/** The form fields for a past project of each kind. `stored` is the record that the form shows. */
export function achievementFields(kind: number, entId?: Id, stored?: Achievement): FormField[] {
  const images = (prop: Key, label: string) => pictures(prop, label, pictureTarget(entId, 'achievement'))
  // The select gets the stored id together with its name, so it has a label for that person
  // without a lookup. For a new record both are undefined.
  const person = (prop: 'projManagerPuId' | 'projTechePuId', name: 'projManagerFullname' | 'projTechFullname', label: string, dutyList: number[], required = false): FormField => ({
    prop, label, required, type: 'component', component: PersonSelect, selectType: true,
    attrs: { among: { dutyList }, stored: { value: stored?.[prop], label: stored?.[name] } },
  })
  // Whatever the label says, the person is stored in `projManagerPuId` and must be given.
  // Supervision uses this for its chief engineer, with a wider list of duties.
  const head = (label = '项目负责人', dutyList = MANAGERS) => person('projManagerPuId', 'projManagerFullname', label, dutyList, true)
  // The picker works on one property, `RANGE`, while the two ends belong to `projStartDate` and
  // `projEndDate`.
  const span = (label: string): FormField => ({ prop: RANGE, label, type: 'daterange', startProp: 'projStartDate', endProp: 'projEndDate' })

  const project = [text('projCode', '招标项目编号', true), text('projName', '招标项目名称', true), text('projAddr', '项目所在地')]
  const type: FormField = { prop: 'performType', label: '业绩分类', ...dictField(11) }
  const state: FormField = { prop: 'projStatus', label: '项目状态', type: 'radio-group', options: stateOptions, required: true }
  // The same three properties hold the other party in every kind; only the labels differ.
  // `party('发包人名称', '发包人')` gives 发包人名称, 发包人联系人 and 发包人电话, while `party('建设单位')` uses its one name
  // for all three.
  const party = (name: string, role = name): FormField[] => [
    text('buildCompanyName', name, true), text('buildCompanyLineName', `${role}联系人`), { prop: 'buildCompanyPhone', label: `${role}电话`, type: 'phone' },
  ]
  const plans = images('workPlanImgList', '施工图审查合格书')

  // A property may change its label or control from kind to kind: `engCharacterIndex` is a single
  // line for construction but a text area for supervision and survey. A change to one case
  // therefore doesn't carry over to the others.
  switch (kind) {
    // Of the amounts, only the contract's is required. This is also the one kind that asks for a
    // technical head.
    case ACHIEVEMENT_CONSTRUCTION: return [
      ...project, type, ...party('发包人名称', '发包人'), span('开工日期—竣工日期'), state, text('projFinishCode', '竣工备案/验收编号'),
      amount('projInvestAmtWan', '投资金额'), amount('projHitBidAmtWan', '中标金额'), amount('projContractAmtWan', '合同金额', true),
      amount('projSettleAmtWan', '结算金额'), amount('projActSquare', '实际面积', false, '平方米'), text('projQuality', '工程质量'),
      amount('projBuildAmtWan', '实际造价'), text('engCharacterIndex', '其他工程特征指标'), head(),
      person('projTechePuId', 'projTechFullname', '技术负责人', TECHNICIANS), area('projRemark', '备注'),
      images('projWinBidAnnImgList', '中标结果书'), images('projConstructPermitImgList', '施工许可证'), images('projContractEntrustImgList', '合同和委托单'),
      images('projAcceptAchieveImgList', '验收成果报告'), images('projCertificateHonorImgList', '获奖证书'),
    ]
    case ACHIEVEMENT_DESIGN: return [
      ...project, state, type, ...party('建设单位'), area('projBuildScale', '建设规模'), head(), amount('projBuildAmtWan', '工程造价'),
      images('projDesignContractImgList', '设计合同书'), plans,
    ]
    case ACHIEVEMENT_SUPERVISION: return [
      ...project, type, head('总监理工程师', SUPERVISORS), area('engCharacterIndex', '工程特征指标'), text('projQuality', '工程质量'),
      span('实际开工日期—实际竣工验收日期'), ...party('建设单位'), area('projRemark', '备注'), images('projEndCertifImgList', '竣工验收证明'),
    ]
    // A survey has neither a date range nor a state, just the day on which the drawings passed.
    case ACHIEVEMENT_SURVEY: return [
      ...project, type, area('projBuildScale', '建筑规模', { placeholder: '请输入建设规模（面积、层数、栋数等）' }), area('engCharacterIndex', '工程特征'),
      text('engSurveyProjLevel', '工程勘察项目等级'), head(), { prop: 'workPlanWinDate', label: '施工图审查通过日期', type: 'date' }, ...party('建设单位'),
      images('engSurveyContractImgList', '勘察合同书'), images('engSurveyPreviewImgList', '勘察报告封面'), plans,
    ]
    // An unknown kind yields a form without fields instead of an error.
    default: return []
  }
}
