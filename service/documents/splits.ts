import type { Stored } from '../engine/database'
import type { Service } from '../service'
import type { DocumentTemplate, SplitDocument } from './records'

/** A project that comes to the editing gets its documents, once, from the first general template. */
export function makeDocuments(service: Service, { instId }: { instId: number }): void {
  const { store } = service
  if (store.bidDocuments.get(instId)) return
  const template = store.documentTemplates.find(each => each.bidDocTypeId === 1)
  if (template) useTemplate(service, instId, template)
}

/** One document for each file of the template; what was there before goes. */
export function useTemplate({ store, clock, files, nextId }: Service, instId: number, template: Stored<DocumentTemplate>): void {
  for (const { id } of splitsOf({ store }, instId)) removeSplit({ store }, id)
  const fill = store.bidDocuments.get(instId)?.fill
  store.bidDocuments.put({ instId, tpltId: template.tpltId, tpltName: template.tpltName, fill })
  template.files.forEach((fileId, order) => {
    const name = files.get(fileId)?.fileName ?? `文档${order + 1}`
    store.splitDocuments.put({
      id: nextId(), instId, order, docBsiName: name.replace(/\.[^.]*$/, ''), docStatus: 2, docFileId: fileId, templateFileId: fileId,
      updateTime: clock.text(),
    })
  })
}

export function splitsOf({ store }: Pick<Service, 'store'>, instId: number): Stored<SplitDocument>[] {
  return store.splitDocuments.filter(split => split.instId === instId).sort((a, b) => a.order - b.order)
}

export function removeSplit({ store }: Pick<Service, 'store'>, id: number): void {
  store.documentVersions.removeWhere(version => version.splitId === id)
  store.splitDocuments.remove(id)
}
