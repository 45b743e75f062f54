import { getAnalysisAuditList, getAnalysisList } from '@/ui/core/api/bid-flow/analysis'
import { isBidManager } from '@/ui/core/utils/roles'
import { defineProjectList, tabsOf, tenderColumns } from '../defineProjectList'
import { guardedView, viewButton, type ProjectButton } from '../project-buttons'

const path = '/workbench/page/analysis-review-page'
const audit: ProjectButton = { label: '进入审核', path, type: 'watch', check: 'ask' }
const analyse: ProjectButton = { label: '进入项目分析', path, type: 'edit', check: 'ask' }
const view = viewButton('/workbench/recycle-project-details')

/** Members write the analysis of a project, managers judge it, or write it for their group. */
export default defineProjectList(() => ({
  title: '项目分析阶段',
  request: question => isBidManager() ? getAnalysisAuditList(question) : getAnalysisList(question),
  tabs: tabsOf(isBidManager() ? '待审核' : '待分析', '已完成', '已终止'),
  search: ['projName', 'bidApplyTime', 'cityCode', 'projCode', 'ownerName'],
  columns: [
    'projName', 'projCode',
    { key: 'bidApplyTimeEnd', tabs: [1, 3] },
    { key: 'headUser', tabs: [2] },
    { key: 'userGroupName', tabs: [2] },
    'secBudget', 'bidOpenTime',
    { key: 'instEndTime', tabs: [3] },
    'qualification', 'createUser', 'projSourceName', ...tenderColumns, 'matchingDegree', 'query',
  ],
  buttons: (row, tab) => {
    if (tab !== 1 || !row.canHandle) return [guardedView(row, row.createUser, view)]
    // Once a group has the project, its analysis needs no verdict any more.
    return [isBidManager() && !row.userGroupName ? audit : analyse]
  },
}))
