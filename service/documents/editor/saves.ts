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
 * Puts what an editor has written in the place of the text that it came from, and answers when. Text that is outdated by now is refused, or once
 * nobody sees it any more (`isLeft`) kept as an earlier version.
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
    // Only the answer was lost, and whatever has come since was made of this text.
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
  // An editor saves as one types: only its last file counts.
  if (former) service.transaction(() => store.documentVersions.patch(former, { replaced: clock.now() }))
  return clock.text()
}

/** What its writer leaves behind becomes an earlier version. */
const KEPT = '您刚才写的内容会保留在「历史版本」中'

/** How long a replaced file stays: by then the disk has the record of the next one. Sooner, a power cut would leave a document whose file is gone. */
const SAFE = 60_000

/**
 * Deletes the files that their editors have written on from. Pages name a document by the file that they loaded with it, so its
 * number stays known as long as somebody has one of the project's documents open.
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
