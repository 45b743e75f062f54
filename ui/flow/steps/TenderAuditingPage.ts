import { saveAnalysis } from '@/ui/core/api/bid-flow/analysis'
import { isBidManager } from '@/ui/core/utils/roles'
import { stepPage } from './frame/stepPage'
import { analysis, analysisOf, isCollected } from './parts/analysis'
import { completed } from './parts/outcomes'

/** A member analyses a collected project, and submits it to the managers. */
export default stepPage({
  ...analysis,
  // Members begin an analysis of their own, managers go on with the stored one.
  start: () => isBidManager() ? {} : { analysisDesc: '' },
  actions: [{
    label: '提交审核',
    look: 'next',
    when: state => state.detail.canHandle && isCollected(state),
    send: state => saveAnalysis(analysisOf(state)),
    result: completed(analysis.name, () => '项目分析审核'),
  }],
})
