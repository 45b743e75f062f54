import { randomBytes } from 'node:crypto'
import type { EditorConfiguration } from '@/contract/documents/editor'
import type { Stored } from '../../engine/database'
import type { SignedIn } from '../../engine/gateway'
import type { Service } from '../../service'
import type { DocumentVersion, SplitDocument } from '../records'

/** Opens an editor on a stored file. Only a project's own document can be written to. */
export function openEditor(call: SignedIn, fileId: number, split?: Stored<SplitDocument>, writing = false): EditorConfiguration {
  const { store, clock, settings, files, viewer } = call
  const now = clock.now()
  store.editorSessions.removeWhere(session => session.end <= now)
  const key = randomBytes(24).toString('base64url')
  store.editorSessions.put({ key, userId: viewer.userId, fileId, splitId: split?.id, writing, end: now + settings.editorLife })

  const file = files.show(fileId)
  const address = `${call.address()}/office`
  const versions = split ? versionsOf(call, split.id) : []
  return {
    docserviceApiUrl: `${address}/editor.js`,
    model: {
      document: { title: split?.docBsiName ?? file.fileName, content: `${address}/documents/${key}`, download: `${file.url}&isDownload=1` },
      editorConfig: { mode: writing ? 'edit' : 'view' },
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

/** An editor saves as one types; only its last save counts as a version. */
function versionsOf({ store }: Service, splitId: number): Stored<DocumentVersion>[] {
  return store.documentVersions.filter(version => version.splitId === splitId)
    .filter(({ session }, index, all) => !session || session !== all[index + 1]?.session)
}
