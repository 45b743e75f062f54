/*
 * Supplies the conditions and the constant parts from which steps build their buttons. The two
 * conditions need `canHandle` and different modes, so they never hold together. In `useStepState`,
 * an action with an `opinion` makes the step a judged one, and a `formless` action doesn't make
 * the form editable.
 */
import type { ProjectDetail } from '@/contract/projects/project'
import { useTakenNotices } from '../../useTakenNotices'

/* What the buttons of several steps have in common. */

interface AtStep { detail: ProjectDetail, mode: string }

export const mayWork = ({ detail, mode }: AtStep) => detail.canHandle && mode === 'edit'
export const mayJudge = ({ detail, mode }: AtStep) => detail.canHandle && mode === 'watch'

export const agreement = { look: 'next', formless: true, opinion: { title: '提交同意投标意见' } } as const

export const refusal = { look: 'other', formless: true, opinion: { title: '提交退回审批意见' } } as const

export const termination = {
  label: '项目终止',
  look: 'other',
  formless: true,
  opinion: { title: '提交项目终止审批意见' },
  question: { type: 'warning', title: '确认项目终止审批', message: '拒绝后将会关闭项目，请确认是否拒绝审批' },
  told: '项目已关闭',
  result: () => ({ type: '已终止' as const, state: true, NextStep: '回收站' }),
  // Marks the notice as no longer taken, so that cards using `useBidItem` show it as free without
  // being loaded again.
  after: ({ detail }: AtStep) => useTakenNotices().remember(false, detail.projSecId),
} as const

/** Takes a finished step back. */
export const recall = {
  label: '撤回',
  look: 'back',
  formless: true,
  question: { type: 'warning', title: '温馨提示', message: '确定要撤销已完成的任务吗？' },
} as const

/** The question before a step is completed. */
export const completion = { title: '确认完成', message: '是否确认完成当前事项', confirmButtonText: '确认完成' }
