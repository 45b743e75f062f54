import type { FastifyInstance } from 'fastify'
import { createReadStream, readdirSync } from 'node:fs'
import { join, sep } from 'node:path'

/** The source folder, from here and from the built service alike. */
const folder = join(import.meta.dirname, '../../service/assets')

/** The interface's own pictures. Only what lay in their folder at the start can be asked for. */
export function assetRoutes(server: FastifyInstance) {
  const pictures = new Set(readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(path => path.endsWith('.png'))
    .map(path => path.replaceAll(sep, '/')))

  server.get<{ Params: { '*': string } }>('/assets/*', async (request, reply) => {
    const path = request.params['*']
    if (!pictures.has(path)) return reply.code(404).send()
    return reply.type('image/png').header('Cache-Control', 'max-age=86400').send(createReadStream(join(folder, path)))
  })
}
