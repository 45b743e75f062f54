import type { ProjectRow } from '@/contract/projects/project'
import { defineProjectList, tabsOf, tenderColumns, type ProjectListDefinition, type TabValue } from '../../defineProjectList'
import { guardedView, type OpensPage, type ProjectButton } from '../../project-buttons'
import type { ProjectColumn } from '../../project-list/columns'
import type { ProjectSearch } from '../../project-list/search-fields'

export const stageSearch: ProjectSearch[] = ['projName', 'bidOpenTime', 'cityCode', 'opUserId', 'projCode', 'ownerName', 'headUserId', 'userGroupId']

/** The columns of a list of projects at one step. `result` stands behind the state of the step. */
export const stageColumns = (...result: ProjectColumn[]): ProjectColumn[] => [
  'projName', 'projCode', 'stepName', 'stepStatus', ...result, 'stepOptUser', 'bidOpenTime', 'headUser', 'userGroupName', 'secBudget',
  ...tenderColumns,
]

interface Stage extends Pick<ProjectListDefinition, 'title' | 'request' | 'currentNodeCode'> {
  tabs: string[]
  result?: ProjectColumn
  view?: ProjectButton & OpensPage
  /** The button for the work that is to be done, if any. */
  work: (row: ProjectRow, tab: TabValue | undefined) => ProjectButton | false | undefined
}

/** Makes the list of all projects at one step of the bid flow. */
export const defineStageList = (define: () => Stage) => defineProjectList(() => {
  const { tabs, result, view, work, ...definition } = define()
  return {
    ...definition,
    tabs: tabsOf(...tabs),
    search: stageSearch,
    columns: [...stageColumns(...result ? [result] : []), { key: 'query', attrs: { width: 192 } }],
    buttons: (row, tab) => [guardedView(row, row.headUser, view), work(row, tab) || []].flat(),
  }
})
