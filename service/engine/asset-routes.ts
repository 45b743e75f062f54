import type { FastifyInstance } from 'fastify'
import { createReadStream, existsSync, readdirSync } from 'node:fs'
import { extname, join, sep } from 'node:path'

const types: Record<string, string> = { '.png': 'image/png', '.js': 'text/javascript; charset=utf-8' }

/** The interface's own pictures, and the modules of the document editor. */
export function assetRoutes(server: FastifyInstance) {
  serveFolder(server, '/assets/', 'service/assets', 'max-age=86400')
  serveFolder(server, '/office/page/', 'dist/office', 'no-cache')
}

/** Only what lay in the folder at the start can be asked for. */
function serveFolder(server: FastifyInstance, address: string, name: string, cacheControl: string) {
  // The project's folder is two levels above this file, and also above the built service.
  const folder = join(import.meta.dirname, '../..', name)
  const files = new Set((existsSync(folder) ? readdirSync(folder, { recursive: true, encoding: 'utf8' }) : [])
    .filter(path => extname(path) in types)
    .map(path => path.replaceAll(sep, '/')))

  server.get<{ Params: { '*': string } }>(`${address}*`, async (request, reply) => {
    const path = request.params['*']
    if (!files.has(path)) return reply.code(404).send()
    return reply.type(types[extname(path)]).header('Cache-Control', cacheControl).send(createReadStream(join(folder, path)))
  })
}
