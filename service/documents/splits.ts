import type { Stored } from '../engine/database'
import type { Actor } from '../projects/flow/actor'
import type { Project } from '../projects/records'
import type { Service } from '../service'
import type { DocumentTemplate, SplitDocument } from './records'

/** A project that comes to the step of editing gets its documents, once, from the first general template. */
export function makeDocuments(service: Service, actor: Actor, project: Stored<Project>): void {
  const { store } = service
  if (store.bidDocuments.get(project.instId)) return
  const template = store.documentTemplates.find(each => each.bidDocTypeId === 1)
  if (template) useTemplate(service, actor, project, template)
  else store.bidDocuments.put({ instId: project.instId, tpltName: '' })
}

/** Makes a document of each file of the template; the project's former documents are removed. */
export function useTemplate(service: Service, actor: Actor, project: Stored<Project>, template: Stored<DocumentTemplate>): void {
  const { store, files, clock, nextId } = service
  const { instId, entId, userId } = project
  for (const split of splitsOf(service, instId)) removeSplit(service, split)
  store.bidDocuments.put({ ...store.bidDocuments.get(instId), instId, tpltId: template.tpltId, tpltName: template.tpltName })
  template.files.forEach((templateFileId, order) => {
    const { fileId, fileName } = files.copy(templateFileId, { entId, userId })
    const split = store.splitDocuments.put({
      id: nextId(), instId, order, docBsiName: titleOf(fileName), docStatus: 2, docFileId: fileId, templateFileId,
      updateTime: clock.text(),
    })
    changeFile(service, actor, split, fileId)
  })
}

/** A document has the name of its template's file. */
export const titleOf = (fileName: string): string => fileName.replace(/\.[^.]*$/, '')

export function splitsOf({ store }: Pick<Service, 'store'>, instId: number): Stored<SplitDocument>[] {
  return store.splitDocuments.filter(split => split.instId === instId).sort((a, b) => a.order - b.order)
}

/** Gives a document new content; the former one stays in its history. */
export function changeFile(service: Service, actor: Actor, split: Stored<SplitDocument>, fileId: number, session?: string): void {
  service.store.splitDocuments.patch(split.id, { docFileId: fileId, updateTime: service.clock.text() })
  keepVersion(service, actor, split, fileId, session)
  outdateWhole(service, split.instId)
}

/** Keeps a file in the document's history, also one that never becomes its content. */
export function keepVersion({ store, clock }: Service, { userId, realName }: Actor, { id }: Stored<SplitDocument>, fileId: number, session?: string): void {
  store.documentVersions.put({ fileId, splitId: id, userId, realName, session, createTime: clock.text() })
}

export function removeSplit(service: Service, { id, instId }: Stored<SplitDocument>): void {
  service.store.documentVersions.removeWhere(version => version.splitId === id)
  service.store.splitDocuments.remove(id)
  outdateWhole(service, instId)
}

/** Removes the joined bid when one of its parts changes, as a bid may still be corrected, in a company once it is returned. Its place stays empty until the parts are joined again. */
function outdateWhole({ store }: Service, instId: number): void {
  const project = store.projects.get(instId)
  if (!project?.attachments[50]) return
  store.projects.patch(instId, { attachments: { ...project.attachments, 50: [] } })
}
