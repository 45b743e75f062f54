import { sortBy } from 'lodash-es'
import { randomBytes } from 'node:crypto'
import type { EditorConfiguration } from '@/contract/documents/editor'
import { isSignedIn, refuseDisabled } from '../../accounts/tokens'
import { memberIn } from '../../companies/people'
import { Code, Refusal } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { SignedIn } from '../../engine/gateway'
import { ownerOf } from '../../platform/uploads'
import type { Service } from '../../service'
import type { DocumentVersion, EditorSession, SplitDocument } from '../records'

/** Opens an editor on a stored file. Only a project's own document can be written to. */
export function openEditor(call: SignedIn, fileId: number, split?: Stored<SplitDocument>, writing = false): EditorConfiguration {
  const { store, files, viewer: { userId, sessionId } } = call
  const { entId } = ownerOf(call)
  store.editorSessions.removeWhere(session => !isSignedIn(call, session))
  const key = randomBytes(24).toString('base64url')
  store.editorSessions.put({ key, userId, sessionId, entId, fileId, splitId: split?.id, writing })

  const file = files.show(fileId)
  const address = `${call.address()}/office`
  const versions = split ? versionsOf(call, split) : []
  return {
    docserviceApiUrl: `${address}/editor.js`,
    model: {
      document: {
        key: String(split?.importedFileId ?? split?.id ?? fileId),
        isPart: !!split,
        title: split?.docBsiName ?? file.fileName,
        content: `${address}/documents/${key}`,
        address: file.url,
        download: `${file.url}&isDownload=1`,
      },
      editorConfig: { mode: writing ? 'edit' : 'view', user: { id: String(userId) } },
    },
    fileHistory: [
      JSON.stringify({
        currentVersion: versions.length,
        history: versions.map(({ realName, createTime }, index) => ({ version: index + 1, user: realName, created: createTime })),
      }),
      JSON.stringify(versions.map((version, index) => ({
        version: index + 1, created: version.createTime, content: `${address}/documents/${key}?file=${version.fileId}`,
      }))),
    ],
  }
}

/** An opened editor works as long as its user is signed in, and a member of the company that it was opened for. */
export function sessionOf(service: Service, key: string): Stored<EditorSession> {
  const session = service.store.editorSessions.get(key)
  if (!session || !isSignedIn(service, session)) throw new Refusal(Code.TOKEN_EXPIRED, '登录过期，请重新登录')
  const { userId, entId } = session
  refuseDisabled(service.store.users.get(userId))
  if (entId && !memberIn(service, entId, userId)) throw new Refusal(Code.NO_MEMBER, '您已不是该企业的成员')
  return session
}

/** A document's versions, the current one last. An editor saves while one types: only the last of its files counts. */
function versionsOf({ store, files }: Service, { id, docFileId }: Stored<SplitDocument>): Stored<DocumentVersion>[] {
  const versions = store.documentVersions.filter(({ splitId, fileId, replaced }) => splitId === id && !replaced && !!files.get(fileId))
  return sortBy(versions, ({ fileId }) => fileId === docFileId)
}
