import { saveAnalysis } from '@/ui/core/api/bid-flow/analysis'
import { stepPage } from './frame/stepPage'
import { mayWork } from './parts/actions'
import { analysis, analysisOf, isCollected } from './parts/analysis'

/** The analysis of a collected project, once a member has submitted it. */
export default stepPage({
  ...analysis,
  actions: [{
    label: '提交审核',
    look: 'next',
    when: state => mayWork(state) && isCollected(state),
    send: state => saveAnalysis(analysisOf(state)),
    told: '提交成功',
  }],
})
