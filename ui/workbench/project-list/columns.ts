/*
 * Holds the table columns that the project lists share, and turns a list's choice of them into
 * table fields. A list names a column by its key, or gives an object with the key and its own
 * settings. `columnsOf` looks up the key and lays these settings over the usual ones.
 */
import type { PersonalProjectRow, ProjectRow } from '@/contract/projects/project'
import type { TableField } from '@/ui/kit/table/fields'

/** Rows of the personal edition have further keys. */
type Column = TableField<ProjectRow, keyof PersonalProjectRow | 'qualification' | Cell>

/** Columns whose cells are drawn by `ProjectList`. */
type Cell = 'ownerLinkPhone' | 'bidFlowFileId' | 'bidFiles' | 'matchingDegree' | 'query'

/** A column by its key, perhaps with settings for one list. */
export type ProjectColumn = ColumnKey | { key: ColumnKey, tabs?: (number | string)[] } & Column

/**
 * Derived from the catalogue, so a list that names an unknown column fails the type check.
 */
type ColumnKey = keyof typeof catalogue

type Attrs = Column['attrs']

/**
 * Further attributes join the width: `bareBudget` gets `{ width: 116, sortable: 'custom' }`.
 */
const text = (prop: keyof PersonalProjectRow, label: string, width: number, attrs?: Attrs): Column =>
  ({ prop, label, attrs: { width, ...attrs } })

const person = (prop: keyof ProjectRow, label: string): Column =>
  ({ type: 'avatarwithname', prop, label, attrs: { width: 104 } })

const cell = (prop: Cell, label: string, width: number, attrs?: Attrs): Column =>
  ({ type: 'slot', prop, label, attrs: { width, showOverflowTooltip: false, ...attrs } })

/**
 * With "custom", Element Plus doesn't sort the rows itself but emits an event for the sorting to
 * be done elsewhere.
 */
const sortable = { sortable: 'custom' } as const

/** All columns that lists of bid projects are made of. */
const catalogue = {
  select: { type: 'selection' },
  projName: { type: 'multiline', prop: 'projName', label: '招标项目', attrs: { fixed: 'left', width: 272 } },
  projCode: text('projCode', '招标编号', 160),
  stepName: text('stepName', '投标流程', 104),
  stepStatus: { type: 'state', prop: 'stepStatus', label: '流程状态', attrs: { width: 104, ...sortable } },
  stepBidWinStatusName: text('stepBidWinStatusName', '开标结果', 104),
  enterpriseAlias: text('enterpriseAlias', '投标企业资料', 200),
  stepOptUser: person('stepOptUser', '执行人'),
  bidApplyTimeEnd: text('bidApplyTimeEnd', '报名截止时间', 148, sortable),
  bidOpenTime: { type: 'countdown', prop: 'bidOpenTime', label: '开标时间', attrs: { width: 196, ...sortable } },
  stepOpenBidFinishTime: text('stepOpenBidFinishTime', '项目完成时间', 148),
  instEndTime: text('instEndTime', '项目终止时间', 148, sortable),
  headUser: person('headUser', '项目负责人'),
  userGroupName: text('userGroupName', '投标小组', 140),
  secBudget: { type: 'units', prop: 'secBudget', label: '招标控制价', attrs: { width: 116, ...sortable } },
  /** The budget without its unit. */
  bareBudget: text('secBudget', '招标控制价', 116, sortable),
  qualification: { type: 'tips', prop: 'qualification', label: '资质要求', tip: '根据招标项目的投标人资格要求，与已上传的企业资质比对是否符合要求', attrs: { width: 124 } },
  createUser: person('createUser', '项目创建人'),
  createByRealName: text('createByRealName', '项目创建人', 104),
  projSourceName: text('projSourceName', '创建来源', 104),
  cityName: text('cityName', '发布城市', 104),
  ownerName: text('ownerName', '招标单位', 200),
  ownerLinkName: text('ownerLinkName', '招标单位联系人', 124),
  ownerLinkPhone: cell('ownerLinkPhone', '招标单位联系方式', 140),
  bidFlowFileId: cell('bidFlowFileId', '招标公告', 88),
  bidFiles: cell('bidFiles', '招标文件', 124),
  matchingDegree: {
    ...cell('matchingDegree', '匹配度', 88, { fixed: 'right' }),
    tip: '根据招标项目的投标人资格要求，与已上传的企业资料匹配并计算分值',
    tipIcon: true,
  },
  query: cell('query', '操作', 116, { fixed: 'right' }),
} satisfies Record<string, Column>

/**
 * Takes the tab as a function, since `hidden` asks for it anew at each call.
 */
export function columnsOf(columns: ProjectColumn[], tab: () => number | string | undefined): Column[] {
  return columns.map((column) => {
    // This is the shared catalogue entry itself, not a copy, so changing it would affect other
    // lists.
    if (typeof column === 'string') return catalogue[column]
    const { key, tabs, ...difference } = column
    const usual: Column = catalogue[key]
    // Attributes are merged on their own, or a list's `attrs` would replace the usual ones. For
    // `query` with `{ width: 192 }`, the width changes from 116 to 192, while `fixed: 'right'`
    // stays.
    return {
      ...usual,
      ...difference,
      attrs: { ...usual.attrs, ...difference.attrs },
      // Without `tabs` the column is never hidden. With `[1]` it shows on tab 1 and is hidden on
      // tab 0 or while no tab is known. The comparison is strict, so "1" doesn't match 1.
      hidden: () => !!tabs && !tabs.includes(tab() ?? ''),
    }
  })
}
