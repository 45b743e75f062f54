/*
 * Defines the page on which an analysis is submitted and then judged. The stored analysisStatus
 * decides about the managers' buttons: with 1 they can agree or terminate, with 2 they can only go
 * on to assign people. Agreeing leads to that same page by itself, once the service has accepted
 * the verdict.
 */
import type { Analysis } from '@/contract/projects/steps'
import { addAnalysis, saveAnalysisAudit, stopAnalysisAudit } from '@/ui/core/api/bid-flow/analysis'
import { useNavigate } from '../useNavigate'
import { stepPage } from './frame/stepPage'
import { agreement, mayJudge, termination } from './parts/actions'
import { analysis, analysisOf, type AnalysisState } from './parts/analysis'
import { completed } from './parts/outcomes'

/** Shows a button to managers only, while the analysis has the given status. */
const judged = (status: Analysis['analysisStatus']) => (state: AnalysisState) =>
  mayJudge(state) && state.stored?.analysisStatus === status

const assign = ({ instId }: AnalysisState) =>
  useNavigate().navigateTo({ instId }, '/workbench/index/create-bidding-project/AssignPersonnel', { id: 'instId' })

/** The executor writes the analysis, the managers judge it. */
export default stepPage({
  ...analysis,
  actions: [
    {
      label: '提交审核',
      look: 'next',
      // The mode matters as well as the right to handle the step: someone who may handle it but
      // came with 'watch' gets no submit button.
      when: ({ detail, mode }) => detail.canHandle && mode !== 'watch',
      send: state => addAnalysis(analysisOf(state)),
      result: completed(analysis.name),
    },
    {
      ...agreement,
      label: '同意投标',
      when: judged(1),
      send: ({ instId }, auditDes) => saveAnalysisAudit({ instId, auditDes }),
      after: assign,
    },
    { ...termination, when: judged(1), send: ({ instId }, auditDes) => stopAnalysisAudit({ instId, auditDes }) },
    { label: '指派人员', look: 'next', when: judged(2), after: assign },
  ],
})
