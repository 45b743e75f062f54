/*
 * Builds the table columns for past projects, with a separate list for each of four kinds of
 * project. Columns with a fixed label are single objects shared between the lists, so a change to
 * one shows in each list that uses it. The small functions make columns whose label, and mostly
 * also field, depends on the kind.
 */
import { h } from 'vue'
import type { Achievement } from '@/contract/bid-data/achievements'
import {
  ACHIEVEMENT_CONSTRUCTION, ACHIEVEMENT_DESIGN, ACHIEVEMENT_SUPERVISION, ACHIEVEMENT_SURVEY, PROJECT_STATUS_NOT_ACCEPTED,
} from '@/ui/core/constants/enterprise-records'
import { projectStates } from '@/ui/enterprise-data/kinds'
import type { RecordColumn } from '../records/source'

type Column = RecordColumn<Achievement>

const name: Column = { label: '项目名称', prop: 'projName', attrs: { align: 'left', minWidth: 176 } }
const place: Column = { label: '项目所在地', prop: 'projAddr', attrs: { minWidth: 160 } }
const type: Column = { label: '业绩分类', prop: 'performTypeName', attrs: { minWidth: 96 } }
const owner = (label: string): Column => ({ label, prop: 'buildCompanyName', attrs: { minWidth: 144 } })
/**
 * The label doesn't settle the field: under the same label, design projects read
 * `projTechFullname`, while construction and survey projects read `projManagerFullname`.
 */
const head = (label: string, prop: keyof Achievement): Column => ({ label, prop, attrs: { width: 104 } })
const day = (label: string, prop: keyof Achievement): Column => ({ label, prop, attrs: { width: 104 } })
const amount = (label: string, prop: keyof Achievement): Column => ({ label, prop, attrs: { width: 120 } })
const state: Column = {
  label: '项目状态', prop: 'projStatus', attrs: { width: 88 },
  cell({ row }) {
    // A missing status is looked up as 0. A status without an entry in `projectStates` is shown as
    // not accepted, so that entry has to exist.
    const { name, color } = projectStates[row.projStatus ?? 0] ?? projectStates[PROJECT_STATUS_NOT_ACCEPTED]!
    return h('span', { style: { color } }, name)
  },
}

/** The columns of a list of past projects, by the kind of project. */
export const achievementColumns: { [kind: number]: Column[] } = {
  [ACHIEVEMENT_CONSTRUCTION]: [
    name, amount('合同金额(万元)', 'projContractAmtWan'), owner('发包人名称'), head('项目负责人', 'projManagerFullname'), type,
    day('开工日期', 'projStartDate'), day('竣工日期', 'projEndDate'), state,
  ],
  [ACHIEVEMENT_DESIGN]: [name, amount('工程造价(万元)', 'projBuildAmt'), owner('建设单位名称'), head('项目负责人', 'projTechFullname'), type, state],
  [ACHIEVEMENT_SUPERVISION]: [
    name, place, owner('建设单位名称'), head('总监理工程师', 'projManagerFullname'), type, day('实际开工日期', 'projStartDate'), day('实际竣工日期', 'projEndDate'),
  ],
  [ACHIEVEMENT_SURVEY]: [name, place, owner('建设单位名称'), head('项目负责人', 'projManagerFullname'), type],
}
