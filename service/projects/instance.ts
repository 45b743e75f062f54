/*
 * Answers requests about a single project, such as its details, its steps and its news, and
 * carries out changes to its members, its pin and its end; the log of the whole company is served
 * here too. Apart from that log, a handler turns the call into an actor, a company member or a
 * person working alone, and passes it to projectOf to get the project. Ending and archiving go
 * through act to the state machine, while members and pins are patched straight into the store.
 * The rights that a page shows are worked out at the bottom, from the project's step and the
 * actor.
 */
import type { InstanceServices, SharedInstanceServices } from '@/contract/projects/instance'
import type { ProjectDetail } from '@/contract/projects/project'
import { memberIn } from '../companies/people'
import { forbid, found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers, SignedIn } from '../engine/gateway'
import { contains, equals, newestFirst, page, within } from '../engine/lists'
import { ids, number, paragraphs, text } from '../engine/read'
import { memberActor, personalActor, projectOf, type Actor } from './flow/actor'
import { bothEditions } from './flow/editions'
import { journal, tell } from './flow/journal'
import { move, type Action } from './flow/machine'
import { finisher, handler, isManager, steward } from './flow/rights'
import { currentStep, doersOf, lastFinished, nextStep, reworkStep, stepKind, stepOf } from './flow/steps'
import { projectMember } from './groups/groups'
import { personalRow, personOf, projectRow } from './lists/rows'
import type { Project, Step } from './records'

/**
 * Paths with "/file/" in them are taken out of both key sets below, so the type of this table asks
 * for no handler for them.
 */
type FilePath = `${string}/file/${string}`

export const instance: Handlers<Exclude<keyof InstanceServices, FilePath>> = {
  '/lh-bidctr/uws/proj/bidflow/inst/detail': (call) => {
    const actor = memberActor(call)
    const project = projectOf(call, actor, call.request.instId)
    // Worked out once because it is used twice: as the code shown to the viewer and as the
    // exception in mayActOnPage.
    const recall = recallable(project, actor)
    const creator = personOf(call, project, project.creatorId)
    // A project without a group leaves head undefined, so the answer has no headUserId and blank
    // names instead of failing.
    const head = project.group && personOf(call, project, project.group.headUserId)
    return {
      ...projectRow(call, actor, project),
      ...tipOf(project),
      bidFlowFileId: project.bidFlowFile,
      headUserId: head?.userId,
      headRealName: head?.realName ?? '',
      groupUserName: project.group?.groupName ?? '',
      projUsers: project.members.map(userId => projectMember(call, actor.entId, userId)),
      creatorName: creator.realName,
      creatorHeadImg: creator.avatar,
      nextStepStatus: nextStep(project)?.code ?? null,
      preStepStatus: reworkStep(project),
      canBackStepStatus: recall,
      canHandle: mayActOnPage(project, actor, number(call.request.pageCode) ?? 0, recall),
      canManagement: steward(project, actor),
    }
  },

  '/lh-bidctr/uws/pe/inst/detail': (call) => {
    const actor = personalActor(call)
    const project = projectOf(call, actor, call.request.instId)
    const creator = personOf(call, project, project.creatorId)
    // Step 50 alone supplies the status and times of a personal project. If the project has no
    // such step, the status is 0 and the times stay undefined.
    const editing = stepOf(project, 50)
    // instStatus folds the states into three numbers: archived gives 2, terminated and deleted
    // both give 3, and whatever else gives 1.
    return {
      ...personalRow(call, actor, project),
      ...tipOf(project),
      bidFlowFileId: project.bidFlowFile,
      creatorName: creator.realName,
      creatorHeadImg: creator.avatar,
      nextStepStatus: null,
      instStatus: project.state === 'archived' ? 2 : project.state === 'terminated' || project.state === 'deleted' ? 3 : 1,
      stepCurStatus: editing?.status ?? 0,
      stepDocBuildOptTime: editing?.startTime,
      stepDocBuildFinishTime: editing?.finishTime,
    }
  },

  '/lh-bidctr/uws/proj/bidflow/inst/list': (call) => {
    const project = projectOf(call, memberActor(call), call.request.instId)
    // Stands in for the list of a project that has no steps yet, so that the page still gets one
    // row, for step 10.
    const analysis: Step = { code: 10, status: 0, executors: [] }
    return (project.steps.length ? project.steps : [analysis]).map((step) => {
      const { code, node, name } = stepKind(step.code)
      // Spreading false adds nothing, so the signature status appears on the row of step 70 alone.
      return {
        name: node,
        stepName: name,
        currentNodeCode: code,
        isCurrentNode: code === project.step,
        // A proposed analysis is shown as done, and so opens for reading: managers give their verdict there.
        stepStatus: project.state === 'proposed' ? 20 : step.status,
        stepOptUser: doersOf(call, project, step).map(userId => personOf(call, project, userId)),
        stepFinishTime: step.finishTime,
        ...code === 70 && { stepOpenBidSignatureStatus: step.signed ? 1 : 0 },
      }
    })
  },

  '/lh-bidctr/uws/proj/bidflow/inst/add/user': (call) => {
    const actor = memberActor(call)
    const project = projectOf(call, actor, call.request.instId)
    if (!steward(project, actor)) forbid()
    // The whole list is mapped before the patch below. An id that memberIn doesn't find in the
    // actor's company goes to found with the message to choose again.
    const members = ids(call.request.userIdList).map(userId => found(memberIn(call, actor.entId, userId)?.userId, '所选人员已不在本企业，请重新选择'))
    // The new list replaces the old one, so members left out of the request are dropped. The set
    // removes repeated ids: 7, 7, 9 is stored as 7, 9.
    call.store.projects.patch(project.instId, { members: [...new Set(members)] })
    journal(call, actor, project, project.step, '调整了项目成员')
  },

  '/lh-bidctr/uws/proj/bidflow/project_inf/terminate': call => act(call, memberActor(call), 'terminate', call.request.stepDecisionAuditDesc),
  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/stop': call => act(call, personalActor(call), 'terminate'),
  '/lh-bidctr/uws/proj/bidflow/project_inf/archived': call => act(call, memberActor(call), 'archive'),
  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/archive': call => act(call, personalActor(call), 'archive'),

  '/lh-bidctr/uws/pe/inst/task/top': (call) => {
    const { instId } = projectOf(call, personalActor(call), call.request.instId)
    // Two values are stored, whatever is sent: 999 pins the project and anything else, or nothing,
    // gives 100. The personal task list sorts by this number from high to low.
    call.store.projects.patch(instId, { sortNum: number(call.request.sortNum) === 999 ? 999 : 100 })
  },

  ...bothEditions<Exclude<keyof SharedInstanceServices, FilePath>>(actorOf => ({
    '/lh-bidctr/uws/proj/bidflow/dynamic/list': (call) => {
      // actorOf is handed in by bothEditions, so this body must not assume a company member, as
      // the handlers above may.
      const { instId } = projectOf(call, actorOf(call), call.request.instId)
      // News can be narrowed to one step; without currentNodeIndex the news of the whole project
      // comes.
      const entries = call.store.dynamics.filter(entry => entry.instId === instId && equals(entry.step, call.request.currentNodeIndex))
      return page(newestFirst(entries, entry => entry.createTime), call.request, entry => ({
        dynamicId: entry.dynamicId,
        instId,
        currentNodeIndex: entry.step,
        createTime: entry.createTime,
        realName: entry.realName,
        opContent: entry.opContent,
        opParams: entry.comment ? { commentContent: entry.comment } : {},
      }))
    },

    '/lh-bidctr/uws/proj/bidflow/dynamic/comment': (call) => {
      const actor = actorOf(call)
      const project = projectOf(call, actor, call.request.instId)
      // The indents of a message are kept, which is why it is read with paragraphs and not with
      // text.
      tell(call, actor, project, project.step, '发表了留言', paragraphs(call.request.content, '留言', 2000))
    },
  })),

  '/lh-bidctr/uws/proj_bid_flow/log/list': (call) => {
    const actor = memberActor(call)
    // An unknown or missing type falls back to BIDFLOW, the type that needs a manager, so a
    // misspelt value can't get round the check below.
    const logType = text(call.request.logType) === 'ENTINFO' ? 'ENTINFO' : 'BIDFLOW'
    if (logType === 'BIDFLOW' && !isManager(actor)) forbid()
    const { logTimeStart, logTimeEnd, optDesc } = call.request
    // The description and the name are joined before the search, so that a phrase running from one
    // into the other is found as well.
    const entries = call.store.bidLogs.filter(entry => entry.entId === actor.entId && entry.logType === logType
      && within(entry.dataCtime, logTimeStart, logTimeEnd)
      && [entry.optUserName, entry.optDesc + entry.optName].some(field => contains(field, optDesc)))
    return page(newestFirst(entries, entry => entry.dataCtime), call.request, ({ optUserName, optDesc, optName, dataCtime }) =>
      ({ optUserName, optDesc, optName, dataCtime, dataMtime: dataCtime }), 10)
  },
}

/**
 * The caller supplies the actor, so company and personal paths share this body and differ just in
 * how the viewer is identified. Only the company's termination passes a note.
 */
function act(call: SignedIn & { request: { readonly instId?: unknown } }, actor: Actor, action: Action, note?: unknown): void {
  move(call, actor, projectOf(call, actor, call.request.instId), action, { note: text(note) })
}

/** The finished step that the viewer may take back. */
function recallable(project: Stored<Project>, actor: Actor) {
  const code = lastFinished(project)?.code
  // Steps 20, 60 and 70 can be taken back, and finisher decides for whom. If the last finished
  // step is 30, the answer is null for everybody, even though step 20 was finished before it.
  return code && [20, 60, 70].includes(code) && finisher(code)(project, actor) ? code : null
}

/** Nobody acts on the page of an earlier step, except that of the review (60): the button to take it back stands among those of people who may act. */
function mayActOnPage(project: Stored<Project>, actor: Actor, pageCode: number, recall: number | null): boolean {
  // Page 0, which also stands for a missing pageCode, counts as the current step. With the project
  // at 70 and recall at 60, page 60 gives true, but page 50 gives false even to the handler of
  // step 70.
  return pageCode === 0 || pageCode === project.step ? handler(project, actor) : pageCode === 60 && recall === 60
}

/**
 * A returned step comes before the news of a win, as it asks for work; with neither, both fields
 * are null.
 */
function tipOf(project: Stored<Project>): Pick<ProjectDetail, 'tipType' | 'tipText'> {
  const step = currentStep(project)
  // Status 5 marks a returned step. The || also replaces an empty reason, so the viewer gets the
  // standard sentence and not a blank tip.
  if (step?.status === 5) return { tipType: 2, tipText: step.returned || '已退回，请修改后重新提交' }
  return project.opening?.stepBidWinStatus === 1 ? { tipType: 1, tipText: '项目已中标' } : { tipType: null, tipText: null }
}
