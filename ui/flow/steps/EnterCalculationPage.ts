/*
 * Defines the page on which a cost estimate is filled in, submitted and, if need be, withdrawn.
 * The total is never typed in: totalOf derives it from the form, both for display and for sending.
 */
import { saveCostCalc, saveCostCalcBack } from '@/ui/core/api/bid-flow/cost-estimation'
import { stepPage } from './frame/stepPage'
import { mayWork } from './parts/actions'
import { costEstimate, costFields, totalOf } from './parts/cost'
import { filesField, heading } from './parts/fields'
import { completed } from './parts/outcomes'

export default stepPage({
  ...costEstimate,
  // Depends on the state, so that the total follows what the user enters.
  fields: state => [
    heading('测算明细'),
    ...costFields(totalOf(state.form)),
    filesField(state, { prop: 'attachFileList', saved: state.stored?.attachFiles, code: 20 }),
  ],
  actions: [
    {
      label: ({ detail }) => detail.nextStepStatus === 30 ? '提交审核' : '完成并提交',
      look: 'next',
      when: mayWork,
      question: { title: '温馨提示', message: '是否确认提交成本测算', confirmButtonText: '确认提交' },
      // totalFee and instId stand after the form's values, so they win over fields of the same
      // name.
      send: ({ instId, form }) => saveCostCalc({ ...form, totalFee: totalOf(form), instId }),
      result: completed(costEstimate.name),
    },
    {
      label: '撤回',
      look: 'back',
      formless: true,
      when: ({ detail }) => detail.canBackStepStatus === 20,
      question: { title: '温馨提示', message: '确定要撤销已完成的任务吗', confirmButtonText: '确认' },
      send: ({ instId }) => saveCostCalcBack({ recallDesc: '', instId }),
      told: '撤回成功',
    },
  ],
})
