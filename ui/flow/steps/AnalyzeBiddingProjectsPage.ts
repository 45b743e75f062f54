import { saveAnalysis } from '@/ui/core/api/bid-flow/analysis'
import { stepPage } from './frame/stepPage'
import { analysis, analysisOf } from './parts/analysis'
import { mayUpload } from './parts/fields'

/** The analysis that a member has put forward. */
export default stepPage({
  ...analysis,
  actions: [{
    label: '提交审核',
    look: 'next',
    when: mayUpload,
    checked: true,
    send: state => saveAnalysis(analysisOf(state)),
    told: '提交成功',
  }],
})
