import multipart from '@fastify/multipart'
import fastify, { type FastifyInstance } from 'fastify'
import { editorRoutes } from './documents/editor/routes'
import { removeReplaced } from './documents/editor/saves'
import { Answer, Code } from './engine/answers'
import { assetRoutes } from './engine/asset-routes'
import { fileRoutes } from './engine/files/file-routes'
import { Gateway } from './engine/gateway'
import { readRequest, refuseUnreadable } from './engine/requests'
import type { Settings } from './engine/settings'
import { handlers } from './handlers'
import { exportRoutes } from './platform/resources/exports'
import { updateFeed } from './platform/update-feed'
import { loadSamples } from './samples/load'
import { openService, type Service } from './service'
import { NextAnswers } from './stand-in/answers'
import { standInRoutes, webPages } from './stand-in/routes'
import { sourcePages } from './tenders/notices/source-page'

export interface Options {
  folder: string
  /** 0 takes any free port. */
  port: number
  /**
   * Samples are loaded unless this is false.
   */
  samples?: boolean
  /**
   * Overrides single defaults; the rest keep their values.
   */
  settings?: Partial<Settings>
}

export interface Running {
  /**
   * Holds the port actually taken, also when 0 was asked for.
   */
  address: string
  service: Service
  close: () => Promise<void>
}

export async function startServer({ folder, port, samples = true, settings }: Options): Promise<Running> {
  // Provisional: with port 0 it ends in ":0" until `listen` returns the real address. The service
  // gets a function instead of the string, so that it sees the later value.
  let address = `http://127.0.0.1:${port}`
  const service = await openService(folder, () => address, settings)
  const gateway = new Gateway(service, handlers)
  // Goes straight to the gateway, before the server listens, so no client meets half-loaded
  // samples.
  if (samples) await loadSamples(service, gateway)

  // `forceCloseConnections` keeps `close` from waiting for clients that hold their connection
  // open.
  const server = fastify({ bodyLimit: service.settings.bodyLimit, forceCloseConnections: true })
  await server.register(multipart, { limits: { fileSize: service.settings.uploadLimit, files: 1 } })
  allowOtherOrigins(server)
  const nextAnswers = new NextAnswers()
  gatewayRoute(server, service, gateway, nextAnswers)
  fileRoutes(server, service)
  assetRoutes(server)
  editorRoutes(server, service)
  sourcePages(server, service)
  exportRoutes(server, service)
  updateFeed(server, service)
  standInRoutes(server, service, nextAnswers)
  webPages(server, service)
  server.setNotFoundHandler((_request, reply) => reply.send(new Answer(Code.UNKNOWN_PATH, '未知的服务路径').envelope))

  // Nothing here is meant for another machine.
  address = await server.listen({ host: '127.0.0.1', port })
  // Runs every ten seconds. The `catch` matters: an unhandled rejection would by default end the
  // Node process.
  const tidying = setInterval(() => void removeReplaced(service).catch(error => console.error('[service] Replaced documents could not be deleted', error)), 10_000)
  return {
    address,
    service,
    close: async () => {
      // The timer stops first and the data file closes last, because both tidying and the routes
      // use the store.
      clearInterval(tidying)
      await server.close()
      service.close()
    },
  }
}

/** The interface is loaded from files or another port, so the browser asks for permission first. */
function allowOtherOrigins(server: FastifyInstance) {
  server.addHook('onRequest', async (request, reply) => {
    // These paths get no permission headers, so a browser keeps pages of other origins from
    // reading them; the state there includes sign-in codes.
    if (request.url.startsWith('/stand-in/')) return
    reply.header('Access-Control-Allow-Origin', '*')
    // Without this, a script from another origin couldn't read a download's name, size or range.
    reply.header('Access-Control-Expose-Headers', 'Content-Disposition, Content-Length, Content-Range')
    // An OPTIONS request ends here with 204, and the browser may remember the permission for
    // 86,400 seconds, one day. A new custom request header must be added to the list below, or
    // browsers will refuse to send it.
    if (request.method !== 'OPTIONS') return
    return reply
      .header('Access-Control-Allow-Headers', 'Content-Type, Access-Token, applicationId, usr-client-type, usr-client-version, only-office, Range')
      .header('Access-Control-Allow-Methods', 'GET, POST, OPTIONS')
      .header('Access-Control-Max-Age', '86400')
      .code(204).send()
  })
}

function gatewayRoute(server: FastifyInstance, service: Service, gateway: Gateway, nextAnswers: NextAnswers) {
  server.post('/:service(^lh-.+)/*', { errorHandler: refuseUnreadable }, async (request) => {
    const token = request.headers['access-token']
    const body = await readRequest(request, service.files)
    // Orders are matched against the bare path, so the query is cut off.
    const path = request.url.split('?')[0]
    const answer = await nextAnswers.give(path, () => gateway.answer(path, typeof token === 'string' ? token : undefined, body))
    // Waits until the answer is there, since a handler may still need the upload. It also runs
    // when an ordered answer replaced the handler.
    await service.files.discard(body.file)
    return answer.envelope
  })
}
