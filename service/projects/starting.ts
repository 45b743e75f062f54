/*
 * Brings projects into being and leads them to the point where work can begin. A project comes
 * either from a published notice or from a form filled in by hand under an id given out
 * beforehand; both ways end in `collect`. After that a company project is given a bid group and a
 * personal one a data folder, each through `move`. Handlers common to both editions are written
 * once and get the acting user through `actorOf`.
 */
import type { ProjectForm, SharedStartingServices, StartingServices } from '@/contract/projects/starting'
import { found, forbid, refuse } from '../engine/answers'
import type { Handlers, Incoming, SignedIn } from '../engine/gateway'
import { dateTime, ids, number, required, text } from '../engine/read'
import { ownerOf as fileOwner } from '../platform/uploads'
import { sectionOf } from '../tenders/sections'
import { memberActor, ownerOf, personalActor, projectOf, type Actor } from './flow/actor'
import { bothEditions } from './flow/editions'
import { collect, move } from './flow/machine'
import { isManager, onlooker } from './flow/rights'
import { flowOf } from './groups/groups'
import { noticeSource } from './lists/rows'
import type { Project } from './records'
import { isBegun, sectionsOf } from './taken'

export const starting: Handlers<keyof StartingServices> = {
  ...bothEditions<keyof SharedStartingServices>(actorOf => ({
    '/lh-bidctr/uws/proj_bid_flow/inst_start/collect': (call) => {
      const { instId } = collectNotice(call, actorOf(call), call.request.projSecId)
      return { instId }
    },

    '/lh-bidctr/uws/proj_bid_flow/inst_start/collect/remove': (call) => {
      const actor = actorOf(call)
      // One request may name several projects; each is looked up for this actor before it is
      // moved.
      for (const instId of ids(call.request.instId)) move(call, actor, projectOf(call, actor, instId), 'remove')
    },

    '/lh-bidctr/uws/proj_bid_flow/inst_start/generation/id': ({ store, nextId, viewer }) =>
      store.projectIds.put({ instId: nextId(), userId: viewer.userId }).instId,

    '/lh-bidctr/uws/proj_bid_flow/inst_start/create': (call) => {
      const actor = actorOf(call)
      // Has to come before the lookup of the id: creating removes the id, so a repeated request
      // would otherwise be told that it had expired.
      if (call.store.projects.get(call.request.instId)) refuse('该项目已创建')
      const given = call.store.projectIds.get(call.request.instId)
      // An id given to another user is refused just like an unknown one.
      const { instId } = found(given?.userId === actor.userId && given, '项目编号已失效，请重新创建')
      call.store.projectIds.remove(instId)
      const facts = factsOf(call, call.request)
      // The fresh `projSecId` ties the project to no tender section. For anyone but a manager
      // `draft` stays undefined rather than false.
      collect(call, actor, instId, { ...facts, projSecId: call.nextId(), projSource: 2, draft: isManager(actor) || undefined })
      return { instId, hasBidFile: !!facts.bidFlowFile }
    },
  })),

  '/lh-bidctr/uws/proj_bid_flow/inst_start/collect/start': (call) => {
    // Collects the notice and chooses the group in one request; `draft/create` does the second
    // half for a project that exists already.
    const actor = memberActor(call)
    const project = collectNotice(call, actor, call.request.projSecId)
    move(call, actor, project, 'chooseGroup', { change: flowOf(call, actor, project, call.request.userGroupId) })
    return { instId: project.instId, hasBidFile: !!project.bidFlowFile, bidNoticeSrcUrl: noticeSource(call, project) }
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_start/draft/create': (call) => {
    const actor = memberActor(call)
    const project = projectOf(call, actor, call.request.instId)
    move(call, actor, project, 'chooseGroup', { change: flowOf(call, actor, project, call.request.userGroupId) })
    return { hasBidFile: !!project.bidFlowFile }
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_start/update/bid_file': (call) => {
    const actor = memberActor(call)
    const project = projectOf(call, actor, call.request.instId)
    // Being allowed to look at the project is enough here. The file is patched in directly,
    // without a `move`, so state and step stay as they are.
    if (!onlooker(project, actor)) forbid()
    call.store.projects.patch(project.instId, { bidFlowFile: tenderFile(call, call.request.bidFlowFile) })
  },

  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/create/check': ({ request, store, viewer }) => {
    // An empty code has to answer false, or it would match every project entered without one. Ids
    // are compared as text because a request may carry them as numbers or strings.
    const wanted = text(request.projCode).trim()
    return !!wanted && !!store.projects.find(project =>
      project.userId === viewer.userId && String(project.instId) !== text(request.instId)
      && isBegun(project)
      && [project.projCode, String(project.projSecId)].includes(wanted))
  },

  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/update/inst/ent': (call) => {
    const actor = personalActor(call)
    const folder = call.store.dataFolders.get(call.request.entId)
    const { entId, enterpriseAlias, remarks } = found(folder?.userId === actor.userId && folder, '请选择企业资料')
    // The alias and remarks are copied into the project, so they outlive the folder. The steps are
    // replaced as a whole by a single step 50 with the user as its only executor.
    move(call, actor, projectOf(call, actor, call.request.instId), 'chooseFolder', {
      change: { folder: { folderId: entId, enterpriseAlias, remarks }, steps: [{ code: 50, status: 0, executors: [actor.userId] }] },
    })
  },
}

/** Refuses a notice that already has a project. */
function collectNotice(call: SignedIn, actor: Actor, projSecId: unknown) {
  const section = found(sectionOf(call, projSecId), '招标公告不存在或已删除')
  // Compares the stored id, not the one sent: a set finds no number when asked for the same digits
  // as a string.
  if (sectionsOf(call, ownerOf(actor)).has(section.projSecId)) refuse('该项目已存在制标列表')
  // The tender file is taken from the first notice of the section.
  const [tender] = section.notices
  return collect(call, actor, call.nextId(), {
    projSecId: section.projSecId,
    projSource: 3,
    projName: section.projName,
    projCode: section.projCode,
    ownerName: section.ownerName,
    ownerLinkName: section.ownerLinkName,
    ownerLinkPhone: phoneNumbers(section.ownerLinkPhone),
    bidApplyTimeEnd: section.bidApplyTimeEnd ?? '',
    bidOpenTime: section.bidOpenTime ?? '',
    secBudget: section.bidBudget ?? null,
    cityCode: section.regionCode,
    tradeCenterCode: section.tradeCenterCode,
    bidNoticeSrcUrl: '',
    bidFlowFile: tender.fileIds[0],
  })
}

/** Notices name people and numbers in one free text. */
function phoneNumbers(contact: string): string {
  // "张工 010-12345678 / 13800000000" becomes "010-12345678,13800000000". The first pattern keeps
  // the area code, which the plain run of digits would lose; a text without numbers gives an empty
  // string.
  return (contact.match(/0\d{2,3}-\d{7,8}|\d{7,12}/g) ?? []).join(',')
}

/**
 * Yields everything that `collect` takes except the section id and the source, which the handler
 * adds. Only the name is required; a missing budget becomes null, not 0.
 */
function factsOf(call: SignedIn, form: Incoming<ProjectForm>): Omit<Parameters<typeof collect>[3], 'projSecId' | 'projSource'> {
  return {
    projName: required(form.projName, '招标项目名称', 200),
    projCode: text(form.projCode, 100),
    ownerName: text(form.ownerName, 200),
    ownerLinkName: text(form.ownerLinkName, 100),
    ownerLinkPhone: text(form.ownerLinkPhone, 500),
    bidApplyTimeEnd: dateTime(form.bidApplyTimeEnd),
    bidOpenTime: dateTime(form.bidOpenTime),
    secBudget: number(form.secBudget) ?? null,
    cityCode: text(form.cityCode, 20),
    bidNoticeSrcUrl: text(form.bidNoticeSrcUrl, 2000),
    bidFlowFile: tenderFile(call, form.bidFlowFile),
  }
}

/**
 * However many files are sent, the first counts; with none the result is undefined.
 */
function tenderFile(call: SignedIn, sent: unknown): Project['bidFlowFile'] {
  return call.files.references(sent, fileOwner(call)).at(0)
}
