/*
 * Supplies the columns and the search fields for lists of past projects, which differ by kind of
 * project. The columns are fixed arrays put together from shared constants and small helpers, so a
 * change to one of these reaches each kind that uses it. The search is a single list for all
 * kinds, and its `hidden` functions call `kind()` anew whenever they run. The caller therefore
 * passes a getter, not a number.
 */
import type { Achievement, AchievementFilters } from '@/contract/bid-data/achievements'
import {
  ACHIEVEMENT_CONSTRUCTION, ACHIEVEMENT_DESIGN, ACHIEVEMENT_SUPERVISION, ACHIEVEMENT_SURVEY,
} from '@/ui/core/constants/enterprise-records'
import type { SearchField } from '@/ui/kit/search/fields'
import type { TableField } from '@/ui/kit/table/fields'
import PersonSelect from '../PersonSelect.vue'
import { MANAGERS, stateOptions, SUPERVISORS, TECHNICIANS } from './fields'

type Column = TableField<Achievement, 'papers'>

const code: Column = { prop: 'projCode', label: '招标项目编号', attrs: { width: 287 } }
const name: Column = { prop: 'projName', label: '招标项目名称', attrs: { align: 'left', width: 360 } }
const place: Column = { prop: 'projAddr', label: '项目所在地' }
const type: Column = { prop: 'performTypeName', label: '业绩分类' }
const state: Column = { type: 'slot', prop: 'projStatusName', label: '项目状态' }
const papers: Column = { type: 'slot', prop: 'papers', label: '项目附件', attrs: { minWidth: 250, showOverflowTooltip: false } }
/**
 * One stored field under two headings: construction calls this company "发包人名称", the other kinds
 * "建设单位名称".
 */
const owner = (label: string): Column => ({ prop: 'buildCompanyName', label })
const person = (prop: 'projManagerFullname' | 'projTechFullname', label: string): Column => ({ prop, label })
const day = (prop: 'projStartDate' | 'projEndDate', label: string): Column => ({ prop, label })
/**
 * Construction shows the contract amount and design the building cost; supervision and survey have
 * no column for an amount.
 */
const amount = (prop: 'projContractAmtWan' | 'projBuildAmtWan', label: string): Column => ({ prop, label })

/** The columns of the list of past projects, by the kind of project. */
export const achievementColumns: { [kind: number]: Column[] } = {
  [ACHIEVEMENT_CONSTRUCTION]: [
    code, name, amount('projContractAmtWan', '合同金额(万元)'), owner('发包人名称'), person('projManagerFullname', '项目负责人'),
    person('projTechFullname', '技术负责人'), type, day('projStartDate', '开工日期'), day('projEndDate', '竣工日期'), state, papers,
  ],
  [ACHIEVEMENT_DESIGN]: [code, name, amount('projBuildAmtWan', '工程造价(万元)'), owner('建设单位名称'), person('projManagerFullname', '项目负责人'), type, state, papers],
  [ACHIEVEMENT_SUPERVISION]: [
    code, name, place, owner('建设单位名称'), person('projManagerFullname', '总监理工程师'), type,
    day('projStartDate', '实际开工日期'), day('projEndDate', '实际竣工日期'), papers,
  ],
  [ACHIEVEMENT_SURVEY]: [code, name, place, owner('建设单位名称'), person('projManagerFullname', '项目负责人'), type, papers],
}

/** The search fields for all kinds of past projects: what is typed for one kind stays when another is opened. */
export function achievementSearch(kind: () => number): SearchField<keyof AchievementFilters>[] {
  // Gives a `hidden` function, so it answers true while a kind outside the list is open. With
  // construction open, `isConstruction()` is false and its fields show; with design open it is
  // true and they disappear.
  const only = (...kinds: number[]) => () => !kinds.includes(kind())
  const people = (dutyList: number[]) => ({ type: 'component' as const, component: PersonSelect, selectType: true, attrs: { among: { dutyList } } })
  const isConstruction = only(ACHIEVEMENT_CONSTRUCTION)
  const isSupervision = only(ACHIEVEMENT_SUPERVISION)
  // `buildCompanyName` and `projManagerPuId` stand here twice, with opposite conditions: one entry
  // of each pair is visible at a time, and only the label or the choice of people changes. Keep
  // the conditions opposite when changing one.
  return [
    { prop: 'projCode', label: '项目编号', labelWidth: '7em' },
    { prop: 'projName', label: '项目名称' },
    { prop: 'buildCompanyName', label: '发包人名称', hidden: isConstruction },
    { prop: 'buildCompanyName', label: '建设单位', hidden: () => !isConstruction() },
    { prop: 'projManagerPuId', label: '项目负责人', ...people(MANAGERS), hidden: () => !isSupervision() },
    { prop: 'projManagerPuId', label: '总监理工程师', ...people(SUPERVISORS), hidden: isSupervision },
    { prop: 'projTechePuId', label: '技术负责人', ...people(TECHNICIANS), hidden: isConstruction },
    { prop: 'projStatus', label: '项目状态', type: 'select', options: stateOptions, hidden: only(ACHIEVEMENT_CONSTRUCTION, ACHIEVEMENT_DESIGN) },
  ]
}
