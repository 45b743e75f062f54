/** What the verdicts have in common, whichever step they are about. */

export const agreement = { look: 'next', opinion: { title: '提交同意投标意见' } } as const

export const refusal = { look: 'other', opinion: { title: '提交退回审批意见' } } as const

export const termination = {
  label: '项目终止',
  look: 'other',
  opinion: { title: '提交项目终止审批意见' },
  question: { type: 'warning', title: '确认项目终止审批', message: '拒绝后将会关闭项目，请确认是否拒绝审批' },
  told: '项目已关闭',
  result: () => ({ type: '已终止' as const, state: true, NextStep: '回收站' }),
} as const
