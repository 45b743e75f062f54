import multipart from '@fastify/multipart'
import fastify, { type FastifyInstance, type FastifyReply, type FastifyRequest } from 'fastify'
import { Answer, Code } from './engine/answers'
import { fileRoutes } from './engine/file-routes'
import { Gateway } from './engine/gateway'
import type { Settings } from './engine/settings'
import { handlers } from './handlers'
import { loadSamples } from './samples/load'
import { openService, type Service } from './service'
import { standInRoutes } from './stand-in/routes'

export interface Options {
  folder: string
  /** 0 takes any free port. */
  port: number
  samples?: boolean
  settings?: Partial<Settings>
}

export interface Running {
  address: string
  service: Service
  close: () => Promise<void>
}

export async function startServer({ folder, port, samples = true, settings }: Options): Promise<Running> {
  let address = `http://127.0.0.1:${port}`
  const service = await openService(folder, () => address, settings)
  const gateway = new Gateway(service, handlers)
  if (samples) await loadSamples(service, gateway)

  const server = fastify({ bodyLimit: service.settings.bodyLimit, forceCloseConnections: true })
  await server.register(multipart, { limits: { fileSize: service.settings.uploadLimit, files: 1 } })
  allowOtherOrigins(server)
  gatewayRoute(server, service, gateway)
  fileRoutes(server, service)
  standInRoutes(server, service)
  server.setNotFoundHandler((_request, reply) => reply.send(new Answer(Code.UNKNOWN_PATH, '未知的服务路径').envelope))

  // Nothing here is meant for another machine.
  address = await server.listen({ host: '127.0.0.1', port })
  return {
    address,
    service,
    close: async () => {
      await server.close()
      service.close()
    },
  }
}

/** The interface is loaded from files or another port, so the browser asks first. */
function allowOtherOrigins(server: FastifyInstance) {
  server.addHook('onRequest', async (request, reply) => {
    if (request.url.startsWith('/stand-in/')) return
    reply.header('Access-Control-Allow-Origin', '*')
    reply.header('Access-Control-Expose-Headers', 'Content-Disposition, Content-Length, Content-Range')
    if (request.method !== 'OPTIONS') return
    return reply
      .header('Access-Control-Allow-Headers', 'Content-Type, Access-Token, applicationId, usr-client-type, usr-client-version, only-office, Range')
      .header('Access-Control-Allow-Methods', 'GET, POST, OPTIONS')
      .header('Access-Control-Max-Age', '86400')
      .code(204).send()
  })
}

/** Every answer has the HTTP status 200: for any other the client shows its user nothing. */
function gatewayRoute(server: FastifyInstance, service: Service, gateway: Gateway) {
  server.post('/:service(^lh-.+)/*', {
    errorHandler: (error: Error & { code?: string }, _request, reply) => {
      const tooLarge = error.code === 'FST_ERR_CTP_BODY_TOO_LARGE' || error.code === 'FST_REQ_FILE_TOO_LARGE'
      return reply.code(200).send(new Answer(Code.REFUSED, tooLarge ? '上传的内容过大' : '请求格式有误').envelope)
    },
  }, async (request: FastifyRequest, reply: FastifyReply) => {
    const token = request.headers['access-token']
    const body = request.isMultipart() ? await uploadOf(request, service) : unpack(request.body)
    const answer = await gateway.answer(request.url.split('?')[0], typeof token === 'string' ? token : undefined, body)
    return reply.send(answer.envelope)
  })
}

/** Paging stands beside `data` in the envelope; handlers see one record. */
function unpack(body: unknown): object {
  if (!isRecord(body)) return {}
  const { data, ...top } = body
  return { ...(isRecord(data) ? data : {}), ...top }
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

async function uploadOf(request: FastifyRequest, { files }: Service): Promise<object> {
  const upload: Record<string, unknown> = {}
  for await (const part of request.parts()) {
    if (part.type === 'field') upload[part.fieldname] = part.value
    else if (part.fieldname === 'file') upload.file = await files.receive(part.file, part.filename)
    else part.file.resume()
  }
  return upload
}
