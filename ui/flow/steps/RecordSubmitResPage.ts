/*
 * Defines the page that records when a bid was handed in, with remarks and receipts. Submitting
 * needs canHandle and withdrawing needs its absence, so the two buttons never appear together.
 */
import { docSubmitBidDoc, docSubmitWithDraw, getSubmitBidDetail } from '@/ui/core/api/bid-flow/submission'
import { stepPage } from './frame/stepPage'
import { completion, recall } from './parts/actions'
import { filesField } from './parts/fields'
import { completed } from './parts/outcomes'

export default stepPage({
  name: '递交标书',
  load: getSubmitBidDetail,
  // Turns missing values into '', so that the form has both fields even without a record.
  fill: stored => ({ submitTime: stored?.submitTime ?? '', resultDesc: stored?.resultDesc ?? '' }),
  fields: state => [
    { prop: 'submitTime', label: '递交时间', type: 'datetime', span: 12 },
    { prop: 'resultDesc', label: '备注', type: 'textarea' },
    filesField(state, { prop: 'receipts', saved: state.stored?.attachFileJsonArray, code: 70, label: '递交结果凭证', lasting: true }),
  ],
  actions: [
    {
      label: '完成并提交',
      look: 'next',
      when: ({ detail }) => detail.canHandle,
      question: completion,
      // Sends the two form values by name; the receipts aren't among them.
      send: ({ instId, form: { submitTime, resultDesc } }) => docSubmitBidDoc({ instId, submitTime, resultDesc }),
      result: completed('递交标书阶段'),
    },
    {
      ...recall,
      // Applies once the user can no longer handle the step, while canBackStepStatus is still 70.
      when: ({ detail }) => !detail.canHandle && detail.canBackStepStatus === 70,
      send: ({ instId }) => docSubmitWithDraw({ instId }),
      told: '任务撤销成功',
    },
  ],
})
