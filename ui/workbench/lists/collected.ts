/*
 * Defines a list that differs by role. In the waiting tab, managers assign people to a project and
 * other users put it forward, while managers can also tick rows and delete them. Rows in the other
 * tabs, or that the user can't handle, offer a guarded view instead.
 */
import { getBidList, removeBidList } from '@/ui/core/api/bid-flow/starting'
import { isBidManager } from '@/ui/core/utils/roles'
import { defineProjectList, tabsOf, tenderColumns } from '../defineProjectList'
import { guardedView, viewButton, type ProjectButton } from '../project-buttons'
import CompanyDataTip from './CompanyDataTip.vue'

const assign: ProjectButton = { label: '指派人员', path: '/workbench/index/create-bidding-project/AssignPersonnel', type: 'watch', check: 'ask' }
const propose: ProjectButton = { label: '发起投标审核', path: '/workbench/page/tender-auditing-page', type: 'edit', check: 'ask' }
const viewAnalysis = viewButton('/workbench/page/analyze-bidding-projects-page', 'watch')

/** The projects that the company has collected: still waiting, put forward for a decision, or assigned to a bid group. */
export default defineProjectList(() => {
  // The values follow the order of the labels: 1, 2 and 3. The columns, the buttons and the
  // deletion below compare with these numbers, so a label put in between would shift them.
  const [waiting, started, assigned] = tabsOf('待处理', '已发起', '已指派')
  return {
    title: '已收集的招标项目',
    header: CompanyDataTip,
    request: getBidList,
    tabs: [waiting, started, { ...assigned, hidden: () => !isBidManager() }],
    search: ['projName', 'bidApplyTime', 'cityCode', 'createByRealName', 'projCode', 'ownerName'],
    columns: [
      ...isBidManager() ? [{ key: 'select' as const, tabs: [1] }] : [],
      'projName', 'projCode', 'bidApplyTimeEnd', 'secBudget', 'bidOpenTime', 'qualification', 'createUser', 'projSourceName',
      ...tenderColumns, 'matchingDegree', 'query',
    ],
    buttons: (row, tab) => {
      if (tab === 1 && row.canHandle) return [isBidManager() ? assign : propose]
      // Also reached from the first tab, when `canHandle` is false. Only the second tab leads to
      // the analysis page.
      return [guardedView(row, row.headUser, tab === 2 ? viewAnalysis : viewButton(), '无')]
    },
    deletion: { request: removeBidList, isOffered: tab => tab === 1 && isBidManager() },
  }
})
