import type { DateTime } from '@/contract/envelope'
import type { StepCode } from '@/contract/projects/project'
import { makeDocuments } from '../../documents/splits'
import { forbid, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Service } from '../../service'
import type { Project, ProjectState, Step } from '../records'
import { ownerOf, type Actor } from './actor'
import { journal } from './journal'
import { finisher, handler, manager, steward, type Right } from './rights'
import { currentStep, lastFinished, nextStep, stepOf } from './steps'

/*
 * The life of a bid project. Nothing else changes a project's state or step.
 *
 *   collected ──► proposed ──► approved ──► running, steps 10 … 80 ──► finished ──► archived
 *       └──── bid group chosen without analysis ────►┘
 */

/** A state; the number of a step that the project is running at; or "after 20": running, and 20 finished last. */
type Place = ProjectState | 'won' | StepCode | `after ${StepCode}`

interface Move {
  from: Place[]
  who: Right
  to: Effect
  says: string
}

type Effect = (project: Stored<Project>, stamp: Stamp) => Partial<Project>

interface Stamp {
  userId: number
  time: DateTime
  note: string
}

const draftOrManager: Right = (project, actor) => !!project.draft || manager(project, actor)
const decider: Right = (project, actor) => steward(project, actor) || (project.step === 40 && handler(project, actor))

/** The rules of the enterprise edition. */
const company = {
  remove: { from: ['collected'], who: draftOrManager, to: remove, says: '删除了招标项目' },
  putForward: { from: ['collected'], who: handler, to: propose, says: '提交了投标分析' },
  agree: { from: ['proposed'], who: handler, to: approve, says: '同意投标' },
  refuse: { from: ['proposed'], who: handler, to: terminate, says: '终止了投标项目' },
  chooseGroup: { from: ['collected', 'approved'], who: manager, to: start, says: '指派了投标小组' },

  submitAnalysis: { from: [10], who: handler, to: next, says: '完成了项目分析' },

  submitCost: { from: [20], who: handler, to: next, says: '提交了成本测算' },
  recallCost: { from: ['after 20'], who: finisher(20), to: back(20, 10), says: '撤回了成本测算' },
  passCost: { from: [30], who: handler, to: next, says: '通过了成本测算审核' },
  returnCost: { from: [30], who: handler, to: back(20, 5), says: '退回了成本测算' },

  decide: { from: [40], who: handler, to: next, says: '通过了投标决策' },
  returnDecision: { from: [40], who: handler, to: back(20, 5), says: '退回了投标决策' },

  finishDocument: { from: [50], who: handler, to: next, says: '完成了标书编辑' },
  passReview: { from: [60], who: handler, to: next, says: '通过了标书审核' },
  returnReview: { from: [60], who: handler, to: back(50, 5), says: '退回了标书' },
  recallReview: { from: ['after 60'], who: finisher(60), to: back(60, 10), says: '撤回了标书审核' },

  sign: { from: [70], who: handler, to: sign, says: '确认标书已完成签章' },
  submitBid: { from: [70], who: handler, to: submit, says: '递交了标书' },
  withdrawBid: { from: ['after 70'], who: finisher(70), to: back(70, 10), says: '撤回了标书递交' },

  recordResult: { from: [80], who: handler, to: conclude, says: '记录了开标结果' },
  archive: { from: ['won'], who: manager, to: () => ({ state: 'archived' }), says: '归档了项目' },
  terminate: { from: ['proposed', 'approved', 'running'], who: decider, to: terminate, says: '终止了投标项目' },
} satisfies Record<string, Move>

/** The rules of the personal edition, with one step, and one person who does everything. */
const personal = {
  remove: { from: ['collected'], who: handler, to: remove, says: '删除了招标项目' },
  chooseFolder: { from: ['collected'], who: handler, to: start, says: '选择了投标企业资料' },
  finishDocument: { from: [50], who: handler, to: finishStep, says: '完成了标书编辑' },
  archive: { from: ['running'], who: handler, to: archiveBid, says: '归档了项目' },
  terminate: { from: ['running'], who: handler, to: terminate, says: '终止了投标项目' },
} satisfies Record<string, Move>

export type Action = keyof typeof company | keyof typeof personal

type ProjectStart = Pick<Project,
  | 'projSecId' | 'projSource' | 'projName' | 'projCode' | 'ownerName' | 'ownerLinkName' | 'ownerLinkPhone'
  | 'bidApplyTimeEnd' | 'bidOpenTime' | 'secBudget' | 'cityCode' | 'tradeCenterCode' | 'bidNoticeSrcUrl' | 'bidFlowFile' | 'draft'>

/** Where every project begins. */
export function collect(service: Service, actor: Actor, instId: number, facts: ProjectStart): Stored<Project> {
  const project = service.store.projects.put({
    ...facts, ...ownerOf(actor), instId, state: 'collected', step: 0, steps: [], members: [], attachments: {}, sortNum: 100,
    creatorId: actor.userId, createTime: service.clock.text(),
  })
  journal(service, actor, project, 0, facts.projSource === 2 ? '创建了投标项目' : '收集了招标项目')
  return project
}

/** Takes the action, or refuses it. `change` is what the action brings: the estimate, the group, the result. */
export function move(
  service: Service, actor: Actor, project: Stored<Project>, action: Action,
  { note = '', change = {} }: { note?: string, change?: Partial<Project> } = {},
): Stored<Project> {
  const { to, says } = ruleFor(actor, project, action)
  const changed = { ...project, ...change }
  const moved = service.store.projects.put({ ...changed, ...to(changed, { userId: actor.userId, time: service.clock.text(), note }) })
  if (moved.step === 50) makeDocuments(service, actor, moved)
  journal(service, actor, moved, project.step, says, note)
  return moved
}

/** The rule of an action that can be taken now, by this actor. */
export function ruleFor(actor: Actor, project: Stored<Project>, action: Action): Move {
  const rules: Partial<Record<Action, Move>> = project.entId ? company : personal
  const rule = rules[action]
  if (!rule?.from.some(place => standsAt(project, place))) refuse('项目状态已变更，请刷新后重试')
  return rule.who(project, actor) ? rule : forbid()
}

/** Work that does not finish the current step: an upload, an opened document, saved fill data. */
export function workOn({ store, clock }: Service, project: Stored<Project>): void {
  const status = currentStep(project)?.status
  if (status === 10) return
  store.projects.patch(project.instId, {
    steps: withStep(project, project.step, {
      status: 10, finishTime: undefined, finishedBy: undefined, ...status === 20 && { cameTime: clock.text() },
    }),
  })
}

function standsAt(project: Stored<Project>, place: Place): boolean {
  if (typeof place === 'number') return project.state === 'running' && project.step === place
  if (place === 'won') return project.state === 'finished' && project.opening?.stepBidWinStatus === 1
  if (place.startsWith('after ')) return `after ${lastFinished(project)?.code}` === place
  return project.state === place
}

/** A member's analysis becomes the project's first step. */
function propose(_project: Stored<Project>, { userId, time }: Stamp): Partial<Project> {
  return { state: 'proposed', step: 10, steps: [{ code: 10, status: 10, executors: [userId], startTime: time }], draft: undefined }
}

function approve(project: Stored<Project>, { time }: Stamp): Partial<Project> {
  const finishedBy = currentStep(project)?.executors[0]
  return { state: 'approved', steps: withStep(project, 10, { status: 20, finishTime: time, finishedBy }) }
}

/** Enters the first step that is not done yet. */
function start(project: Stored<Project>, { time }: Stamp): Partial<Project> {
  const first = project.steps.find(step => step.status !== 20) ?? refuse('该投标流程没有可执行的步骤')
  return { state: 'running', step: first.code, steps: withStep(project, first.code, { status: 0, startTime: time }), draft: undefined }
}

function finishStep(project: Stored<Project>, { userId, time }: Stamp): { steps: Step[] } {
  return { steps: withStep(project, project.step, { status: 20, finishTime: time, finishedBy: userId, returned: undefined }) }
}

function next(project: Stored<Project>, stamp: Stamp): Partial<Project> {
  const { steps } = finishStep(project, stamp)
  const following = nextStep(project) ?? refuse('该投标流程没有下一环节')
  return { step: following.code, steps: withStep({ steps }, following.code, { status: 0, startTime: stamp.time }) }
}

/**
 * What was entered stays; the steps that follow start anew. Who takes a step back goes on with it, even if it was given
 * to somebody else since.
 */
function back(code: StepCode, status: 5 | 10): Effect {
  return (project, { userId, time, note }) => {
    const { executors } = stepOf(project, code) ?? refuse('该项目没有可退回的环节')
    const reopened = {
      status, cameTime: time, finishTime: undefined, finishedBy: undefined, returned: status === 5 ? note : undefined,
      executors: status === 10 && executors.length ? [...new Set([userId, ...executors])] : executors,
    }
    return {
      step: code,
      steps: project.steps.map((step) => {
        if (step.code < code) return step
        return step.code === code ? { ...step, ...reopened } : { code: step.code, status: 0, executors: step.executors }
      }),
    }
  }
}

function sign(project: Stored<Project>): { steps: Step[] } {
  return { steps: withStep(project, 70, { status: 10, signed: true }) }
}

function submit(project: Stored<Project>, stamp: Stamp): Partial<Project> {
  return next({ ...project, ...sign(project) }, stamp)
}

/** Without a result, what was entered is kept, but the project isn't finished yet. */
function conclude(project: Stored<Project>, stamp: Stamp): Partial<Project> {
  if (!project.opening?.stepBidWinStatus) return { steps: withStep(project, 80, { status: 10 }) }
  return { ...finishStep(project, stamp), state: 'finished', finishTime: stamp.time }
}

/** Refuses a bid that was corrected after it was joined: it would be kept without the correction. */
function archiveBid({ attachments }: Stored<Project>, { time }: Stamp): Partial<Project> {
  if (attachments[50]?.length === 0) refuse('标书已修改，请重新完成编辑后再归档')
  return { state: 'archived', finishTime: time }
}

function terminate(project: Stored<Project>, { time }: Stamp): Partial<Project> {
  return { state: 'terminated', instEndTime: time, steps: withStep(project, project.step, { status: 30 }) }
}

function remove(_project: Stored<Project>, { time }: Stamp): Partial<Project> {
  return { state: 'deleted', deleteTime: time }
}

function withStep({ steps }: Pick<Stored<Project>, 'steps'>, code: StepCode, change: Partial<Step>): Step[] {
  return steps.map(step => step.code === code ? { ...step, ...change } : step)
}
