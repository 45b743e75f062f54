import type { Analysis, AnalysisForm } from '@/contract/projects/steps'
import { getAnalysisDetail } from '@/ui/core/api/bid-flow/analysis'
import type { FormField } from '@/ui/kit/form/field'
import type { Step, StepState } from '../frame/step'
import { mayWork } from './actions'
import { filesField } from './fields'

type Form = Omit<AnalysisForm, 'instId'>

export type AnalysisState = StepState<Analysis | null, Form>

export const analysisText: FormField<never> = { prop: 'analysisDesc', label: '分析说明', type: 'textarea', attrs: { rows: 6 }, required: true }

/** The analysis of a project: what its three pages have in common. */
export const analysis = {
  name: '分析招标项目',
  load: getAnalysisDetail,
  fill: stored => ({ analysisDesc: stored?.analysisDesc ?? '', analysisFileList: [] }),
  fields: state => [
    analysisText,
    filesField(state, { prop: 'analysisFileList', saved: state.stored?.analysisFileList, code: 10 }),
  ],
} satisfies Partial<Step<Analysis | null, Form>>

/** Whether an analysis can be submitted: none is waiting for the managers or was approved, and no bid group has the project. */
export const isCollected = ({ detail, stored }: AnalysisState) =>
  !detail.groupUserName && stored?.analysisStatus !== 1 && stored?.analysisStatus !== 2

/** Replaces the stored analysis. Where the user can't upload files, the stored ones are sent again, since they would be lost. */
export const analysisOf = (state: AnalysisState): AnalysisForm => {
  const { instId, form: { analysisDesc, analysisFileList }, stored } = state
  return { instId, analysisDesc, analysisFileList: mayWork(state) ? analysisFileList : stored?.analysisFileList ?? [] }
}
