import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import { Code, Refusal } from '../../engine/answers'
import type { Service } from '../../service'
import { readWord } from '../word/read'
import script from './editor.js?raw'
import { storeEdited } from './saves'
import { sessionOf } from './sessions'

const NOT_WORD = 415

/** The document editor's script, and the documents that it reads and saves. The key in a document's address stands for the signed-in user. */
export function editorRoutes(server: FastifyInstance, service: Service) {
  server.get('/office/editor.js', async (_request, reply) => reply.type('text/javascript; charset=utf-8').send(script))
  // In a scope of its own: only these paths take documents as their bodies.
  void server.register(async documents => documentRoutes(documents, service))
}

function documentRoutes(server: FastifyInstance, service: Service) {
  const { store, files, settings } = service

  server.addContentTypeParser('application/octet-stream', { parseAs: 'buffer', bodyLimit: settings.uploadLimit }, (_request, body, done) => done(null, body))
  server.setErrorHandler(tellRefusal)

  server.get<{ Params: { key: string }, Querystring: { file?: string } }>('/office/documents/:key', async ({ params, query }, reply) => {
    const session = sessionOf(service, params.key)
    const split = store.splitDocuments.get(session.splitId)
    const version = store.documentVersions.get(query.file)
    const fileId = query.file ? version && version.splitId === split?.id && version.fileId : split?.docFileId ?? session.fileId
    // A version's file is deleted once its editor has saved a later one.
    if (!fileId || !files.get(fileId)) return reply.code(404).send({ message: '文档已关闭，请重新打开' })
    const content = await files.read(fileId)
    try {
      await readWord(content, split?.docBsiName ?? files.get(fileId)!.fileName)
    } catch (error) {
      if (error instanceof Refusal) return reply.code(NOT_WORD).send({ message: `${error.message}。可下载后查看` })
      throw error
    }
    // Remembers the file that the editor has loaded: what it saves next was made of this one.
    if (!query.file) service.transaction(() => store.editorSessions.patch(session.key, { fileId }))
    return reply.type('application/octet-stream').send(content)
  })

  server.post<{ Params: { key: string }, Querystring: { left?: string }, Body: Buffer }>('/office/documents/:key', async ({ params, query, body }) =>
    ({ saved: await storeEdited(service, params.key, body, query.left !== undefined) }))
}

/** 401 if the editor can't even show documents any more, 403 if its user may only read them, 409 if just this text is refused. */
function tellRefusal(error: Error, _request: FastifyRequest, reply: FastifyReply) {
  if (!(error instanceof Refusal)) throw error
  const { code, message } = error
  const isOver = [Code.TOKEN_EXPIRED, Code.DISABLED, Code.NO_MEMBER].some(each => each === code)
  return reply.code(isOver ? 401 : code === Code.FORBIDDEN ? 403 : 409).send({ message })
}
