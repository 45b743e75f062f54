import type { StepCode } from '@/contract/projects/project'
import { memberIn } from '../../companies/people'
import type { Stored } from '../../engine/database'
import type { Service } from '../../service'
import type { Project, Step } from '../records'

export interface StepKind {
  code: StepCode
  node: string
  name: string
  /** Without an executor every bid manager may act. */
  open?: boolean
}

export const stepKinds: readonly StepKind[] = [
  { code: 10, node: 'analysis_service', name: '项目分析' },
  { code: 20, node: 'cost_calc_service', name: '成本测算' },
  { code: 30, node: 'cost_calc_audit_service', name: '成本测算审核', open: true },
  { code: 40, node: 'decision_audit_service', name: '决策' },
  { code: 50, node: 'doc_build_service', name: '编辑标书' },
  { code: 60, node: 'doc_audit_service', name: '标书审核', open: true },
  { code: 70, node: 'submit_bid_doc_service', name: '标书递交' },
  { code: 80, node: 'open_bid_service', name: '开标' },
]

const tenderFile: StepKind = { code: 0, node: '', name: '招标文件' }

export function stepKind(code: unknown): StepKind {
  return stepKinds.find(kind => String(kind.code) === String(code)) ?? tenderFile
}

export function stepOf(project: Stored<Project>, code: StepCode): Step | undefined {
  return project.steps.find(step => step.code === code)
}

export function currentStep(project: Stored<Project>): Step | undefined {
  return stepOf(project, project.step)
}

/** Who has done a step, or else is to do it. Of one who has left the company, colleagues would read only a nick name. */
export function doersOf(service: Service, { entId = 0 }: Stored<Project>, { finishedBy, executors = [] }: Partial<Step> = {}): number[] {
  return finishedBy && memberIn(service, entId, finishedBy) ? [finishedBy] : executors
}

/** The step after the current one, in the project's own flow. */
export function nextStep(project: Stored<Project>): Step | undefined {
  return project.steps[project.steps.findIndex(step => step.code === project.step) + 1]
}

/** The step that led to the current one: it can be taken back as long as the current one is not finished. */
export function lastFinished(project: Stored<Project>): Step | undefined {
  if (project.state !== 'running') return undefined
  return project.steps[project.steps.findIndex(step => step.code === project.step) - 1]
}

/** Where a reviewer sends the project back to. */
export function reworkStep(project: Stored<Project>): StepCode | null {
  const code = project.step === 60 ? 50 : project.step === 30 || project.step === 40 ? 20 : undefined
  return code && stepOf(project, code) ? code : null
}
