/*
 * Answers the requests by which users list, add, change and delete bid document templates, and
 * finds the one that a viewer may use. Requests about a single template look it up through
 * `ownTemplateOf`, so the rule in `isOwn` decides who may touch it. The form of an addition or an
 * edit passes `read` before the store is written. An edit reaches further than the template: bids
 * made from it take over its new name and, where files can be paired, its new files.
 */
import { difference, intersectionBy, sortBy } from 'lodash-es'
import type { TemplateForm, TemplateServices } from '@/contract/documents/templates'
import { self } from '../accounts/users'
import { nameIn } from '../companies/people'
import { found, refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers, Incoming, SignedIn } from '../engine/gateway'
import { contains, newestFirst, page } from '../engine/lists'
import { number, required } from '../engine/read'
import { ownerOf } from '../platform/uploads'
import { coverOf } from './cover'
import type { DocumentTemplate } from './records'

export const templates: Handlers<keyof TemplateServices> = {
  '/lh-bidctr/uws/bid_doc/cfg/list': (call) => {
    const { bidDocTypeId, ownerType, bidDocTpltName } = call.request
    // What isn't read as 3 gets the general templates, for which `ownerType` plays no part.
    const offered = number(bidDocTypeId) === 3
      ? ownTemplates(call, ownerType)
      : call.store.documentTemplates.filter(template => template.bidDocTypeId === 1)
    const rows = offered.filter(template => contains(template.tpltName, bidDocTpltName))
    return page(rows, call.request, ({ tpltId, tpltName, tpltDesc, ...template }) => ({
      id: tpltId, tpltId, tpltName, tpltDesc,
      bidDocTypeId: template.bidDocTypeId,
      tpltCoverJson: coverOf(tpltName),
      tpltFileJsnary: call.files.showAll(template.files),
      tpltPreviewPdfJson: call.files.show(template.preview),
      createBy: template.createBy,
      createTime: template.createTime,
    }), 10)
  },

  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_query': (call) => {
    const rows = ownTemplates(call, call.request.ownerType).filter(template => contains(template.tpltName, call.request.searchText))
    // The suffix comes from the first file alone: "a.v2.docx" gives "docx", and a file that isn't
    // found gives "".
    return page(rows, call.request, ({ tpltId, tpltName, ownerType, ...template }) => ({
      entResId: tpltId, tpltId, tpltName, ownerType,
      tpltCoverFile: coverOf(tpltName),
      fileSuffixType: call.files.get(template.files[0])?.fileName.split('.').at(-1) ?? '',
      fileNum: template.files.length,
      createBy: template.createBy,
      createTime: template.createTime,
    }), 10)
  },

  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_add': (call) => {
    const { userId, currentEntId: entId } = self(call)
    const ownerType = number(call.request.ownerType) === 2 ? 2 : 1
    // A company template stored without a company would match nobody in `isOwn`, not even its
    // uploader.
    if (ownerType === 2 && !entId) refuse('加入企业后才能上传企业模板')
    call.store.documentTemplates.put({
      ...read(call, call.request), tpltId: call.nextId(), docTpltSnsId: call.nextId(), bidDocTypeId: 3, ownerType, userId, entId, tpltDesc: '',
      createBy: nameIn(call, entId ?? 0, call.viewer.userId), createTime: call.clock.text(),
    })
  },

  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_edit': (call) => {
    const { store, request } = call
    const { tpltId, files: former } = ownTemplateOf(call, request.tpltId)
    // `read` refuses a bad form before anything is patched, so the template then keeps its former
    // name and files.
    const { files, tpltName } = store.documentTemplates.patch(tpltId, read(call, request))
    renewParts(call, tpltId, difference(former, files), difference(files, former))
    // Bids keep the name themselves, since a template may be deleted.
    for (const { instId } of store.bidDocuments.filter(each => each.tpltId === tpltId)) store.bidDocuments.patch(instId, { tpltName })
  },

  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_detail': call =>
    ({ tpltFileList: call.files.showAll(ownTemplateOf(call, call.request.tpltId).files) }),

  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_delete': call =>
    call.store.documentTemplates.remove(ownTemplateOf(call, call.request.tpltId).tpltId),

  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/upload_file_client': call => call.files.permit(ownerOf(call)),
}

/** Bids are filled anew from the files that their template has now, where it is clear which one has taken whose place. */
function renewParts({ store, files }: SignedIn, tpltId: number, gone: number[], come: number[]): void {
  // With unequal counts, as when a file was only added or only removed, there is no pairing, and
  // bids keep their former template files.
  if (gone.length !== come.length) return
  const nameOf = (fileId: number) => files.get(fileId)?.fileName
  /** Sorts files by name, those with a namesake among the others first. Their order tells nothing, since the last upload stands on top. */
  const matched = (ids: number[], others: number[]) => {
    const namesakes = intersectionBy(ids, others, nameOf)
    // With a and b replaced by b and c, the former files sort to b, a and the present ones to b,
    // c: b's part gets the new b, and a's part gets c. `intersectionBy` takes a shared name once,
    // so the first groups are equally long on both sides and the positions agree.
    return [namesakes, difference(ids, namesakes)].flatMap(each => sortBy(each, nameOf))
  }
  const [former, present] = [matched(gone, come), matched(come, gone)]
  // Only the source for a later fill changes; `docFileId` stays, so the part's present content
  // isn't lost. A project that has since moved to another template is passed over.
  for (const { id, instId, templateFileId } of store.splitDocuments.filter(split => gone.includes(split.templateFileId)))
    if (store.bidDocuments.get(instId)?.tpltId === tpltId) store.splitDocuments.patch(id, { templateFileId: present[former.indexOf(templateFileId)] })
}

/** A template that the viewer may use: a general one, or one of the viewer's own. */
export function templateOf(call: SignedIn, tpltId: unknown): Stored<DocumentTemplate> {
  const template = call.store.documentTemplates.get(tpltId)
  // An unknown number also ends up in `ownTemplateOf`, which answers it with its message.
  return template?.bidDocTypeId === 1 ? template : ownTemplateOf(call, tpltId)
}

function ownTemplateOf(call: SignedIn, tpltId: unknown): Stored<DocumentTemplate> {
  const template = call.store.documentTemplates.get(tpltId)
  // Someone else's template gets the same answer as a missing one.
  return found(template && isOwn(call, template) && template, '模板不存在或已删除')
}

/** `ownerType` 1: those that the viewer uploaded for own use, 2: the company's. */
function ownTemplates(call: SignedIn, ownerType: unknown): Stored<DocumentTemplate>[] {
  const wanted = number(ownerType) === 2 ? 2 : 1
  return newestFirst(
    call.store.documentTemplates.filter(template => template.ownerType === wanted && isOwn(call, template)),
    template => template.createTime)
}

function isOwn(call: SignedIn, { bidDocTypeId, ownerType, userId, entId }: Stored<DocumentTemplate>): boolean {
  if (bidDocTypeId !== 3) return false
  // A personal template depends on its uploader only, though `entId` is stored with it, too. A
  // company's follows the company that the viewer works for now; without the check for undefined,
  // two absent companies would count as equal.
  return ownerType === 1 ? userId === call.viewer.userId : entId !== undefined && entId === self(call).currentEntId
}

function read(call: SignedIn, { tpltName, tpltFileList }: Incoming<TemplateForm>): Pick<DocumentTemplate, 'tpltName' | 'files'> {
  const files = call.files.references(tpltFileList, ownerOf(call))
  // `useTemplate` makes one part for each file, so an empty template would leave a bid without
  // parts.
  if (!files.length) refuse('请上传文件')
  return { tpltName: required(tpltName, '标书名称', 200), files }
}
