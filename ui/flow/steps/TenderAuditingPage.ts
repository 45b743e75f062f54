import { saveAnalysis } from '@/ui/core/api/bid-flow/analysis'
import { isBidManager } from '@/ui/core/utils/roles'
import { stepPage } from './frame/stepPage'
import { analysis, analysisOf, isCollected } from './parts/analysis'
import { completed } from './parts/outcomes'

/** A member puts a collected project forward. */
export default stepPage({
  ...analysis,
  // Each member writes an own analysis, managers go on with the stored one.
  start: () => isBidManager() ? {} : { analysisDesc: '' },
  actions: [{
    label: '提交审核',
    look: 'next',
    when: state => state.detail.canHandle && isCollected(state),
    send: state => saveAnalysis(analysisOf(state)),
    result: completed(analysis.name, () => '项目分析审核'),
  }],
})
