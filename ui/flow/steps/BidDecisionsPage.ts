/*
 * Defines the page for the decision on a bid, which gathers the results of earlier steps in a form
 * that can't be edited. The loaded record's openStep controls two things: which results are shown,
 * and whether the project can be sent back. All three verdicts pass the manager's opinion on as
 * stepDecisionAuditDesc, each to a service call of its own.
 */
import type { StepCode } from '@/contract/projects/project'
import type { DecisionBasis } from '@/contract/projects/steps'
import { getDecisionDetail, saveDecisionAudit, saveDecisionBack } from '@/ui/core/api/bid-flow/decision'
import { terminationOfProject } from '@/ui/core/api/bid-flow/project'
import { stepPage } from './frame/stepPage'
import { agreement, refusal, termination } from './parts/actions'
import { analysisText } from './parts/analysis'
import { costFields, estimateIn } from './parts/cost'
import { heading, savedFiles } from './parts/fields'
import { completed, formerStep, returned } from './parts/outcomes'

const name = '投标决策'

/**
 * Without a record or without openStep the answer is false. With openStep [10] the page shows the
 * analysis but no costs; with [10, 20] it shows both.
 */
const rests = (on: StepCode, basis: DecisionBasis | null) => basis?.openStep?.includes(on) ?? false

/** The step in which managers decide whether to bid. It shows the results of the steps before. */
export default stepPage({
  name,
  load: getDecisionDetail,
  readonly: true,
  // Either part of the record may be missing, hence the optional access.
  fill: basis => ({ analysisDesc: basis?.bidFlowAnalysisDataDto?.analysisDesc, ...estimateIn(basis?.bidFlowInstCostCalcDataDto) }),
  fields: ({ stored }) => [
    ...rests(10, stored) ? [
      heading('分析招标项目'),
      analysisText,
      savedFiles({ prop: 'analysisFiles', saved: stored?.bidFlowAnalysisDataDto?.analysisFileArray }),
    ] : [],
    ...rests(20, stored) ? [
      heading('成本测算'),
      ...costFields(stored?.bidFlowInstCostCalcDataDto?.totalFee),
      savedFiles({ prop: 'costFiles', saved: stored?.bidFlowInstCostCalcDataDto?.attachFileJsonary }),
    ] : [],
  ],
  actions: [
    {
      ...agreement,
      label: '同意投标',
      when: ({ detail }) => detail.canHandle,
      send: ({ instId }, stepDecisionAuditDesc) => saveDecisionAudit({ instId, stepDecisionAuditDesc }),
      result: completed(name),
    },
    {
      ...termination,
      when: ({ detail }) => detail.canHandle,
      send: ({ instId }, stepDecisionAuditDesc) => terminationOfProject({ instId, stepDecisionAuditDesc }),
    },
    {
      ...refusal,
      label: '返回上一环节',
      // Going back is offered only if the decision rests on step 20, the same condition under
      // which the costs are shown.
      when: ({ detail, stored }) => detail.canHandle && rests(20, stored),
      opinion: { ...refusal.opinion, returnsTo: formerStep },
      send: ({ instId }, stepDecisionAuditDesc) => saveDecisionBack({ instId, stepDecisionAuditDesc }),
      result: returned(name),
    },
  ],
})
