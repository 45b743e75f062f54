import { Code, Refusal, refuse } from '../../engine/answers'
import { sha256Of } from '../../engine/files/files'
import { actorOn } from '../../projects/flow/actor'
import { workOn } from '../../projects/flow/machine'
import { handler } from '../../projects/flow/rights'
import type { Service } from '../../service'
import { changeFile, keepVersion } from '../splits'
import { readWord } from '../word/read'
import { sessionOf } from './sessions'

/**
 * Saves what was written in an editor, and returns the time. If the document was changed elsewhere since the editor has loaded it, the text is refused, or
 * kept as an earlier version where the editor was closed already (`isLeft`).
 */
export async function storeEdited(service: Service, key: string, content: Buffer, isLeft: boolean): Promise<string> {
  const { store, files, clock } = service
  await readWord(content, '文档')
  const sha256 = sha256Of(content)

  const former = service.transaction(() => {
    const session = sessionOf(service, key)
    const split = store.splitDocuments.get(session.splitId)
    const project = store.projects.get(split?.instId)
    const actor = session.writing && project && actorOn(service, project, session.userId)
    if (!actor || !split) refuseWriter('该文档已不能保存，请先复制您刚才写的内容')
    // The same text again: it was saved, and only the answer was lost.
    if (files.get(session.fileId)?.sha256 === sha256) return undefined

    const mayWrite = project.step === 50 && handler(project, actor)
    const isOutdated = split.docFileId !== session.fileId
    if (!isLeft && !mayWrite) refuseWriter(`该文档已不能编辑，请重新打开查看。${KEPT}`)
    if (!isLeft && isOutdated) refuse(isOwnReplacement(service, split.docFileId, session.userId) ? '文档内容已被替换，请重新打开' : `文档已在别处修改，请重新打开。${KEPT}`)

    const { fileId } = files.add(content, `${split.docBsiName}.docx`, { entId: project.entId, userId: project.userId })
    store.editorSessions.patch(key, { fileId })
    if (isOutdated || !mayWrite) return void keepVersion(service, actor, split, fileId)
    changeFile(service, actor, split, fileId, key)
    workOn(service, project)
    return store.documentVersions.get(session.fileId)?.session === key ? session.fileId : undefined
  })
  // An editor saves while one types: only the last of its files is kept.
  if (former) service.transaction(() => store.documentVersions.patch(former, { replaced: clock.now() }))
  return clock.text()
}

/** True, since an editor that is closed saves its refused text as an earlier version. */
const KEPT = '您刚才写的内容会保留在「历史版本」中'

/** How long a replaced file stays: by then the records on the disk name the next one. Deleted sooner, a power cut could leave a document without a file. */
const SAFE = 60_000

/**
 * Deletes files that an editor has replaced by later ones. Pages go on naming a document by the file that they have loaded, so the
 * file's number stays known as long as somebody has one of the project's documents open.
 */
export async function removeReplaced({ store, files, clock, transaction }: Service): Promise<void> {
  const due = store.documentVersions.filter(({ replaced = Infinity }) => replaced + SAFE <= clock.now())
  if (!due.length) return
  const projectOf = (splitId?: number) => store.splitDocuments.get(splitId)?.instId
  const opened = new Set(store.editorSessions.all().map(({ splitId }) => projectOf(splitId)))
  transaction(() => {
    for (const { fileId, splitId } of due) if (!opened.has(projectOf(splitId))) store.documentVersions.remove(fileId)
  })
  await Promise.all(due.map(({ fileId }) => files.get(fileId) && files.remove(fileId)))
}

/** Whether the user has replaced the text themselves: by an import, a filling or another template. */
function isOwnReplacement({ store }: Service, fileId: number, userId: number): boolean {
  const version = store.documentVersions.get(fileId)
  return version?.userId === userId && !version.session
}

function refuseWriter(reason: string): never {
  throw new Refusal(Code.FORBIDDEN, reason)
}
