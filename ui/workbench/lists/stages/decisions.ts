/*
 * Defines the project list of the decision step. It passes its own view button, so rows open the
 * decision page instead of the default one.
 */
import { getDecisionList } from '@/ui/core/api/bid-flow/decision'
import { BID_FLOW } from '@/ui/core/constants/bid-flow'
import { viewButton, type ProjectButton } from '../../project-buttons'
import { defineStageList } from './defineStageList'

const decide: ProjectButton = { label: '进入决策', path: '/workbench/page/bid-decisions-page', type: 'watch', check: 'block' }

export default defineStageList(() => ({
  title: '投标决策阶段',
  request: getDecisionList,
  currentNodeCode: BID_FLOW.BIDDING_DECISIONS,
  tabs: ['待决策', '已决策'],
  view: viewButton('/workbench/page/view-decisions-page'),
  // The role plays no part here: `canHandle` and tab 1 suffice.
  work: ({ canHandle }, tab) => canHandle && tab === 1 && decide,
}))
