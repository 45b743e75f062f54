import type { FastifyInstance } from 'fastify'
import type { Service } from '../service'

/**
 * The hands outside the client: what a phone, a mailbox, an app or a reviewer would do. Only a page of this
 * address may ask, told by the header that a browser adds by itself.
 */
export function standInRoutes(server: FastifyInstance, { clock, settings }: Service) {
  server.register(async (hands) => {
    hands.addHook('onRequest', async (request, reply) => {
      const { origin, host } = request.headers
      if (origin && origin !== `http://${host}`) return reply.code(403).send()
    })

    hands.post<{ Body: { now?: string | number } }>('/clock', async ({ body }) => {
      clock.set(body?.now)
      return { now: clock.text() }
    })

    hands.post<{ Body: object }>('/settings', async ({ body }) => Object.assign(settings, body))
  }, { prefix: '/stand-in' })
}
