/*
 * Serves the pages on which company members work through the steps of a bid. Detail handlers read
 * the project and shape it for the page; the others gather the input into a partial project and
 * pass it through `act` to `move` together with the action's name. Attachments lie in one record
 * keyed by step code: 10 for the analysis, 20 for the costs, 70 for the submission and 80 for the
 * bid opening. Saving one step therefore has to carry the files of the others along.
 */
import type { StoredFile } from '@/contract/files'
import type { StepCode, WinStatus } from '@/contract/projects/project'
import type { Competitor, StepServices } from '@/contract/projects/steps'
import { refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers, SignedIn } from '../engine/gateway'
import { dateTime, list, number, paragraphs, record, text } from '../engine/read'
import { ownerOf as fileOwner } from '../platform/uploads'
import { memberActor, projectOf } from './flow/actor'
import { move, type Action } from './flow/machine'
import { stepOf } from './flow/steps'
import type { Project } from './records'

/**
 * The type doesn't exist at run time, so incoming numbers are checked against this list.
 */
const winStatuses: WinStatus[] = [0, 1, 2, 3, 4]

type StepCall = SignedIn & { request: { readonly instId?: unknown } }

export const stepPages: Handlers<keyof StepServices> = {
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/detail': (call) => {
    const project = projectIn(call)
    // The empty description comes first, so that a stored analysis overrides it.
    return { analysisDesc: '', ...project.analysis, analysisFileList: filesOf(call, project, 10), analysisStatus: analysisStatus(project) }
  },
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/save': call => act(call, 'putForward', '', analysisIn(call)),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/analysis/add': call => act(call, 'submitAnalysis', '', analysisIn(call)),
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit': call => act(call, 'agree', call.request.auditDes),
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/stop': call => act(call, 'refuse', call.request.auditDes),

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/detail': (call) => {
    const project = projectIn(call)
    // Null until costs have been saved, even if the step has files.
    return project.cost ? { ...project.cost, attachFiles: filesOf(call, project, 20) } : null
  },
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/save': (call) => {
    const { bidEntryFee, bidFormFee, bidBondFee, otherFee, costDesc, attachFileList } = call.request
    // A fee left blank is kept as null and so stays distinct from one entered as 0; only the sum
    // treats both alike.
    const [entry, form, bond, other] = [bidEntryFee, bidFormFee, bidBondFee, otherFee].map(fee => number(fee) ?? null)
    // Adds whole cents, since fractions drift: 0.1 + 0.2 gives 0.30000000000000004, while 10 + 20
    // cents give "0.30".
    const cents = [entry, form, bond, other].reduce<number>((sum, fee) => sum + Math.round((fee ?? 0) * 100), 0)
    const cost = {
      bidEntryFee: entry, bidFormFee: form, bidBondFee: bond, otherFee: other,
      totalFee: (cents / 100).toFixed(2), costDesc: text(costDesc, 1000),
    }
    act(call, 'submitCost', '', { cost, ...handedIn(call, 20, attachFileList) })
  },
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/audit/calc_audit_recall': call => act(call, 'recallCost', call.request.recallDesc),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/audit/do_audit': call =>
    act(call, agreed(call.request.auditType) ? 'passCost' : 'returnCost', call.request.auditDesc),

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/detail': (call) => {
    const project = projectIn(call)
    const { analysis, cost } = project
    // `openStep` names the steps before 40 whose status is 20. Analysis and costs stay undefined
    // as long as the project has none.
    return {
      openStep: project.steps.filter(step => step.code < 40 && step.status === 20).map(step => step.code),
      bidFlowAnalysisDataDto: analysis && { ...analysis, analysisFileArray: filesOf(call, project, 10) },
      bidFlowInstCostCalcDataDto: cost && { ...cost, attachFileJsonary: filesOf(call, project, 20) },
    }
  },
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/decision_audit': call => act(call, 'decide', call.request.stepDecisionAuditDesc),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/back': call => act(call, 'returnDecision', call.request.stepDecisionAuditDesc),

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/detail': call => projectIn(call).review ?? null,
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/do_doc_audit': (call) => {
    // A review already given has to be recalled before another can be entered; without this check
    // a second one could be sent over it.
    if (stepOf(projectIn(call), 60)?.status === 20) refuse('该标书已审核，如需修改请先撤回')
    // One verdict decides both the action and the stored `auditType`, so the two can't disagree.
    const pass = agreed(call.request.auditType)
    // The opinion is kept with the review and also goes along as the note of the action.
    const review = { auditType: pass ? 1 as const : 2 as const, auditDesc: text(call.request.auditDesc) }
    act(call, pass ? 'passReview' : 'returnReview', review.auditDesc, { review })
  },
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/doc_recall': call => act(call, 'recallReview', call.request.recallDesc),

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/signature': call => act(call, 'sign'),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/submit_bid_doc': (call) => {
    const submission = { submitTime: dateTime(call.request.submitTime), resultDesc: text(call.request.resultDesc) }
    act(call, 'submitBid', '', { submission })
  },
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/submit_bid_doc/detail': (call) => {
    const project = projectIn(call)
    const attachFileJsonArray = filesOf(call, project, 70)
    // Null only if there is neither a submission nor a file. With files alone, the defaults below
    // fill in the texts.
    if (!project.submission && !attachFileJsonArray.length) return null
    return { submitTime: '', resultDesc: '', ...project.submission, attachFileJsonArray }
  },
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/with_draw': call => act(call, 'withdrawBid'),

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/open_bid_detail': (call) => {
    const project = projectIn(call)
    const attachFileJsonArray = filesOf(call, project, 80)
    if (!project.opening && !attachFileJsonArray.length) return null
    // A project without a result starts with one blank competitor; a stored list replaces it, even
    // an empty one.
    return { kvalue: '', stepBidWinStatus: null, resultDesc: '', competitorList: [{}], ...project.opening, attachFileJsonArray }
  },
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/open_bid_save': (call) => {
    const { kvalue, stepBidWinEnum, resultDesc, competitorList } = call.request
    // The result is written as a whole: a field missing from the request ends up empty, rather
    // than keeping what was saved before.
    const opening = {
      kvalue: text(kvalue, 100),
      stepBidWinStatus: winStatus(stepBidWinEnum),
      resultDesc: text(resultDesc),
      competitorList: list(competitorList).map((competitor): Competitor => record(competitor)),
    }
    act(call, 'recordResult', '', { opening })
  },
}

/**
 * Works for company members only, as the actor always comes from `memberActor`.
 */
function projectIn(call: StepCall): Stored<Project> {
  return projectOf(call, memberActor(call), call.request.instId)
}

/**
 * Looks the project up itself, so handlers needn't pass it in. A missing note goes through `text`
 * like any other.
 */
function act(call: StepCall, action: Action, note?: unknown, change?: Partial<Project>): void {
  move(call, memberActor(call), projectIn(call), action, { note: text(note), change })
}

/**
 * Shared by the two analysis requests, which differ only in their action: `putForward` or
 * `submitAnalysis`.
 */
function analysisIn(call: StepCall & { request: { readonly analysisDesc?: unknown, readonly analysisFileList?: unknown } }): Partial<Project> {
  const analysisDesc = paragraphs(call.request.analysisDesc, '分析说明')
  return { analysis: { analysisDesc }, ...handedIn(call, 10, call.request.analysisFileList) }
}

/** The files that a request hands in with its step, in place of the earlier ones. */
function handedIn(call: StepCall, step: StepCode, sent: unknown): Partial<Project> {
  // Starts from a copy of the whole record because the change carries all of `attachments`; with
  // the new entry alone, the files of the other steps would be missing from it.
  return { attachments: { ...projectIn(call).attachments, [step]: call.files.references(sent, fileOwner(call)) } }
}

function filesOf({ files }: SignedIn, project: Stored<Project>, step: StepCode): StoredFile[] {
  return files.showAll(project.attachments[step])
}

/**
 * Termination counts as 3 only at step 10; a project terminated at a later step gives 0, like one
 * in any state not named here.
 */
function analysisStatus({ state, step }: Stored<Project>): 0 | 1 | 2 | 3 {
  if (state === 'proposed') return 1
  if (state === 'approved') return 2
  return state === 'terminated' && step === 10 ? 3 : 0
}

/**
 * Anything but 1 or 2 is refused, so a missing or mistyped verdict can't pass for a rejection.
 */
function agreed(auditType: unknown): boolean {
  const verdict = number(auditType)
  return verdict === 1 || verdict === 2 ? verdict === 1 : refuse('请选择审核结果')
}

function winStatus(value: unknown): WinStatus | null {
  const code = number(value)
  // No value means no result yet and gives null, while an unknown code such as 5 is refused. It
  // has to be `??`: with `||` the valid status 0 would be refused as well.
  return code === undefined ? null : winStatuses.find(status => status === code) ?? refuse('开标结果有误')
}
