/*
 * Defines the page on which managers judge a cost estimate that they can read but not edit. Both
 * verdicts use the same service call: auditType 1 agrees, 2 returns the estimate.
 */
import { getBidFlowAudit } from '@/ui/core/api/bid-flow/cost-estimation'
import { stepPage } from './frame/stepPage'
import { agreement, mayJudge, refusal } from './parts/actions'
import { costEstimate, costFields, totalOf } from './parts/cost'
import { heading, savedFiles } from './parts/fields'
import { completed, returned } from './parts/outcomes'

/**
 * Used in the results of the verdicts; the page itself keeps the name from costEstimate.
 */
const name = '成本测算审核'

export default stepPage({
  ...costEstimate,
  readonly: true,
  // The total is worked out from the form's values, not read from the record.
  fields: ({ form, stored }) => [
    heading('测算明细'),
    ...costFields(totalOf(form)),
    savedFiles({ prop: 'attachFileList', saved: stored?.attachFiles }),
  ],
  actions: [
    {
      ...agreement,
      label: '同意审核',
      when: mayJudge,
      send: ({ instId }, auditDesc) => getBidFlowAudit({ instId, auditType: 1, auditDesc }),
      result: completed(name),
    },
    {
      ...refusal,
      label: '退回上一环节',
      when: mayJudge,
      send: ({ instId }, auditDesc) => getBidFlowAudit({ instId, auditType: 2, auditDesc }),
      result: returned(name),
    },
  ],
})
