/*
 * Answers the client's requests about a project's bid documents, from showing and editing the
 * parts to joining them into the whole bid. Requests that change documents mostly pass through
 * `begin`, which finds the project, checks the actor's right and counts the change as work.
 * Filling and joining wait for files, so they store their results in a transaction afterwards,
 * once the state has been checked again. Finishing and its interruption meet in the `joining` mark
 * of the project's `bidDocuments` record.
 */
import { setTimeout as pause } from 'node:timers/promises'
import type { EditingServices, SharedDocumentServices } from '@/contract/documents/editing'
import { forbid, found, refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers, SignedIn } from '../engine/gateway'
import { id, ids, number, text } from '../engine/read'
import { ownerOf } from '../platform/uploads'
import { projectOf, type Actor } from '../projects/flow/actor'
import { bothEditions } from '../projects/flow/editions'
import { tell } from '../projects/flow/journal'
import { ruleFor, workOn } from '../projects/flow/machine'
import { handler } from '../projects/flow/rights'
import { stepOf } from '../projects/flow/steps'
import type { Project } from '../projects/records'
import { openEditor } from './editor/sessions'
import { readFillData, showFillData } from './fill/fill-data'
import { fillDocuments } from './fill/fill-documents'
import { finishDocuments, joinDocuments, wholeName } from './finish'
import type { SplitDocument } from './records'
import { changeFile, removeSplit, splitsOf, titleOf, useTemplate } from './splits'
import { templateOf } from './templates'
import { readWord } from './word/read'

/** The client asks for the whole bid by this number, and for its parts by their ids. */
const WHOLE = '1'

export const editing: Handlers<keyof EditingServices> = bothEditions<keyof SharedDocumentServices>(actorOf => ({
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/step_dtl': (call) => {
    const { instId } = projectOf(call, actorOf(call), call.request.instId)
    const document = call.store.bidDocuments.get(instId)
    const template = call.store.documentTemplates.get(document?.tpltId)
    return {
      docSplitList: splitsOf(call, instId).map(({ id, docBsiName, docStatus, docFileId, updateTime }) =>
        ({ id, docBsiName, docStatus, docFileId, updateTime })),
      docTpltName: document?.tpltName ?? '',
      docTpltId: document?.tpltId ?? '',
      docTpltSnsId: template?.docTpltSnsId ?? '',
      // A template that is missing was an own one (3): no others are ever deleted.
      bidDocTypeId: template?.bidDocTypeId ?? 3,
    }
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_onlyoffice_edit': (call) => {
    const actor = actorOf(call)
    const project = projectOf(call, actor, call.request.instId)
    if (id(call.request.splitId) === WHOLE) {
      // The whole bid is the first attachment of step 50, and is opened without the right to
      // write.
      return openEditor(call, found(project.attachments[50]?.[0], '标书尚未整合，请先完成编辑'))
    }
    const split = splitOf(call, project, call.request.splitId)
    // Whoever asks to edit without the right to do so gets the document for reading instead of a
    // refusal.
    const writing = text(call.request.fileAction) === 'edit' && mayWrite(project, actor)
    if (writing) workOn(call, project)
    return openEditor(call, split.docFileId, split, writing)
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_file_change': async (call) => {
    const actor = actorOf(call)
    // The first reference counts; if there is none, `newFile` is undefined and the request is
    // refused.
    const [newFile] = call.files.references(call.request.newFile, ownerOf(call))
    if (!newFile) refuse('请上传文件')
    // A file that can't be read is refused: the finished bid would lack it.
    await readWord(await call.files.read(newFile), call.files.get(newFile)!.fileName)
    // The document is looked up after the reading, so one that was deleted meanwhile is refused
    // and not brought back.
    call.transaction(() => {
      const split = found(call.store.splitDocuments.get(call.request.splitId), MISSING)
      // Takes the project from the document itself, not from the request, so the right is checked
      // where the change happens.
      begin(call, actor, split.instId)
      changeFile(call, actor, split, newFile)
      // Marks the document as imported; filling it from the template clears this again.
      call.store.splitDocuments.patch(split.id, { importedFileId: newFile })
    })
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_status_change': (call) => {
    const split = found(call.store.splitDocuments.get(call.request.splitId), MISSING)
    begin(call, actorOf(call), split.instId)
    // Any number but 1 is stored as 2.
    call.store.splitDocuments.patch(split.id, { docStatus: number(call.request.docStatus) === 1 ? 1 : 2 })
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_delete': (call) => {
    const project = begin(call, actorOf(call), call.request.instId)
    // `splitOf` refuses an id that belongs to another project, whatever the caller's right in this
    // one.
    for (const splitId of ids(call.request.splitIds)) removeSplit(call, splitOf(call, project, splitId))
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_tplt_change': (call) => {
    const actor = actorOf(call)
    const project = begin(call, actor, call.request.instId)
    const template = templateOf(call, call.request.docTpltId)
    useTemplate(call, actor, project, template)
    tell(call, actor, project, 50, `更换了标书模板「${template.tpltName}」`)
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_data_get': (call) => {
    return showFillData(call, projectOf(call, actorOf(call), call.request.instId))
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_data_save': (call) => {
    const { instId } = begin(call, actorOf(call), call.request.instId)
    call.store.bidDocuments.patch(instId, { fill: readFillData(call, call.request) })
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/do_all_split_doc_fill_by_tplt': async (call) => {
    const actor = actorOf(call)
    // Checks the right before the long work, so a caller without it is refused at once.
    const project = begin(call, actor, call.request.instId)
    const { filled, left, unreadable } = await fillDocuments(call, project, splitsOf(call, project.instId))
    // Documents whose template can't be read are merely left out, but if that leaves none filled,
    // the request fails and nothing is changed.
    if (!filled.length) refuse('填充失败，标书中没有可填充的文档，请更换模板，或在「自定义模板」中换成未加密的 .docx 文件')
    const unfilled = left.map(split => split.docBsiName)
    call.transaction(() => {
      // While the files were read, the project may have moved on or changed hands, so the right is
      // checked once more before anything is stored.
      const { entId, userId } = begin(call, actor, project.instId)
      for (const { split, content } of filled) {
        // A document removed during the filling stays removed.
        if (!call.store.splitDocuments.get(split.id)) continue
        // The template's file may have been replaced by one with another name.
        const { docBsiName } = call.store.splitDocuments.patch(split.id, { docBsiName: titleOf(call.files.get(split.templateFileId)!.fileName), importedFileId: undefined })
        changeFile(call, actor, split, call.files.add(content, `${docBsiName}.docx`, { entId, userId }).fileId)
      }
      const documents = quoted(unfilled)
      const enclosures = quoted(unreadable)
      // `quoted` gives an empty text for no names, which drops the clause. With no document left
      // out and one enclosure `a.pdf`, the entry is 一键填充了标书，附件「a.pdf」无法显示，标书中仅有其名称.
      tell(call, actor, project, 50, `一键填充了标书${documents && `，其中${documents}不是可读取的 .docx 文档，未填充`}${enclosures && `，附件${enclosures}无法显示，标书中仅有其名称`}`)
    })
    return { unfilled, unreadable }
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_build_finish': async (call) => {
    const actor = actorOf(call)
    const project = projectOf(call, actor, call.request.instId)
    const { instId, entId, userId } = project
    ruleFor(actor, project, 'finishDocument')
    // A number of its own tells this request from a later one for the same project, which would
    // overwrite the mark.
    const joining = call.nextId()
    call.store.bidDocuments.patch(instId, { joining })

    // Gives the user time to interrupt before the work begins.
    await pause(call.settings.joiningTime)
    const whole = await joinDocuments(call, instId)
    call.transaction(() => {
      // The mark is gone after an interruption and differs after another request to finish. In
      // both cases this result is dropped and the request ends without an error.
      if (call.store.bidDocuments.get(instId)?.joining !== joining) return
      // The project is fetched again, since the one from before the waiting may be out of date.
      finishDocuments(call, actor, projectOf(call, actor, instId), call.files.add(whole, wholeName(project), { entId, userId }).fileId)
      call.store.bidDocuments.patch(instId, { joining: undefined })
    })
  },

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_build_finish_interrupt_apply': (call) => {
    const actor = actorOf(call)
    const project = projectOf(call, actor, call.request.instId)
    const { joining } = call.store.bidDocuments.get(project.instId) ?? {}
    // This comes before the check of rights: once the project has left step 50, `mayWrite` is
    // false, and the user would be told of a missing right instead of the finished bid.
    if (!joining && stepOf(project, 50)?.status === 20) refuse('标书已整合完成，无法取消')
    if (!mayWrite(project, actor)) forbid()
    // Removing the mark is the whole interruption; the waiting request notices it before it stores
    // its bid. Without a mark there is nothing to do, and the answer is still a success.
    if (joining) call.store.bidDocuments.patch(project.instId, { joining: undefined })
  },
}))

const MISSING = '文档不存在或已删除'

/**
 * Two names 函 and 表 become 「函」、「表」.
 */
const quoted = (names: readonly string[]) => names.map(name => `「${name}」`).join('、')

function mayWrite(project: Stored<Project>, actor: Actor): boolean {
  return project.state === 'running' && project.step === 50 && handler(project, actor)
}

/** The project, if its documents may be changed now. The change counts as work on the project's current step. */
function begin(call: SignedIn, actor: Actor, instId: unknown): Stored<Project> {
  const project = projectOf(call, actor, instId)
  ruleFor(actor, project, 'finishDocument')
  workOn(call, project)
  return project
}

/**
 * A document of another project gets the same answer as a missing one, so the caller doesn't learn
 * that it exists.
 */
function splitOf({ store }: SignedIn, { instId }: Stored<Project>, splitId: unknown): Stored<SplitDocument> {
  const split = store.splitDocuments.get(splitId)
  return found(split?.instId === instId && split, MISSING)
}
