/*
 * Defines the project list of one bid flow step, where managers and other users have different
 * work; `defineStageList` adds the search, the columns and the view button.
 */
import { getCostEstimationList } from '@/ui/core/api/bid-flow/cost-estimation'
import { BID_FLOW } from '@/ui/core/constants/bid-flow'
import { isBidManager } from '@/ui/core/utils/roles'
import type { ProjectButton } from '../../project-buttons'
import { defineStageList } from './defineStageList'

const estimate: ProjectButton = { label: '进入测算', path: '/workbench/page/enter-calculation-page', type: 'edit', check: 'block' }
const audit: ProjectButton = { label: '进入审核', path: '/workbench/page/enter-calculation-audi-page', type: 'watch', check: 'block' }

export default defineStageList(() => ({
  title: '成本测算阶段',
  request: getCostEstimationList,
  currentNodeCode: BID_FLOW.COST_ESTIMATION,
  tabs: ['待测算', '已测算', '待审核', '已审核'],
  // A false result means no work button, so without `canHandle` the row keeps just its view
  // button.
  work: ({ canHandle }, tab) => canHandle && (isBidManager() ? tab === 3 && audit : tab === 1 && estimate),
}))
