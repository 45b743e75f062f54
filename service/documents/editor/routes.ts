import type { FastifyInstance } from 'fastify'
import { Refusal } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import { list, text } from '../../engine/read'
import { actorOn } from '../../projects/flow/actor'
import { workOn } from '../../projects/flow/machine'
import { handler } from '../../projects/flow/rights'
import type { Service } from '../../service'
import { readDocx, writeDocx } from '../docx'
import type { EditorSession } from '../records'
import { changeFile } from '../splits'
import script from './editor.js?raw'

/** What the document editor loads, reads and saves. The key in its address stands for the signed-in user. */
export function editorRoutes(server: FastifyInstance, service: Service) {
  const { store, files, clock } = service

  server.get('/office/editor.js', async (_request, reply) => reply.type('text/javascript; charset=utf-8').send(script))

  server.get<{ Params: { key: string }, Querystring: { file?: string } }>('/office/documents/:key', async ({ params, query }, reply) => {
    const session = sessionOf(params.key)
    const fileId = session && (query.file ? versionIn(session, query.file) : latestIn(session))
    if (!fileId) return reply.code(404).send({ message: '文档已关闭，请重新打开' })
    return { paragraphs: readDocx(await files.read(fileId)) }
  })

  server.post<{ Params: { key: string }, Body: { paragraphs?: unknown } }>('/office/documents/:key', async ({ params, body }, reply) => {
    try {
      const paragraphs = list(body?.paragraphs).map(paragraph => text(paragraph, Infinity))
      const saved = service.transaction(() => save(params.key, paragraphs))
      return saved ? { saved } : reply.code(403).send({ message: '您不能再编辑该文档，请重新打开' })
    } catch (error) {
      if (error instanceof Refusal) return reply.code(400).send({ message: error.message })
      throw error
    }
  })

  function sessionOf(key: string): Stored<EditorSession> | undefined {
    const session = store.editorSessions.get(key)
    return session && session.end > clock.now() ? session : undefined
  }

  /** The document as it is by now: the user may have edited it since the editor was configured. */
  function latestIn({ splitId, fileId }: Stored<EditorSession>): number {
    return store.splitDocuments.get(splitId)?.docFileId ?? fileId
  }

  function versionIn({ splitId }: Stored<EditorSession>, wanted: string): number | undefined {
    const version = store.documentVersions.get(wanted)
    return version && version.splitId === splitId ? version.fileId : undefined
  }

  /** Answers when it was saved; nothing when the user has lost the right since. */
  function save(key: string, paragraphs: string[]): string | undefined {
    const session = sessionOf(key)
    const split = store.splitDocuments.get(session?.splitId)
    const project = store.projects.get(split?.instId)
    const actor = session?.writing && project && actorOn(service, project, session.userId)
    if (!actor || !split || project.step !== 50 || !handler(project, actor)) return undefined

    const { entId, userId } = project
    const file = files.add(writeDocx(paragraphs), `${split.docBsiName}.docx`, { entId, userId })
    changeFile(service, actor, split, file.fileId, key)
    workOn(service, project)
    return clock.text()
  }
}
