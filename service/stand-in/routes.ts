import type { FastifyInstance } from 'fastify'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { Readable } from 'node:stream'
import { invitationOf } from '../companies/team/joining'
import { Refusal } from '../engine/answers'
import { required } from '../engine/read'
import { writePdf } from '../samples/pdf'
import type { Service } from '../service'
import type { NextAnswer, NextAnswers } from './answers'
import { hands } from './hands'

/** Two folders up is the package, from the sources and from the built service alike. */
const pages = join(import.meta.dirname, '../../service/stand-in/pages')

/**
 * The hands outside the client: what a phone, a mailbox, an app or a reviewer would do. Only pages of this
 * address may ask, by the headers that a browser adds itself. The host's name is checked, too, since any site can have its own name lead here.
 */
export function standInRoutes(server: FastifyInstance, service: Service, answers: NextAnswers) {
  server.register(async (inner) => {
    inner.addHook('onRequest', async (request, reply) => {
      const { origin, host } = request.headers
      const isOwn = /^(127\.0\.0\.1|localhost)(:\d+)?$/.test(host ?? '')
      if (!isOwn || (origin && origin !== `http://${host}`)) return reply.code(403).send()
    })
    inner.setErrorHandler((error, _request, reply) => {
      if (!(error instanceof Refusal)) throw error
      return reply.code(400).send({ message: error.message })
    })

    page(inner, '/', 'hands.html')
    page(inner, '/wechat', 'wechat.html')
    page(inner, '/wx-login.js', 'wx-login.js', 'text/javascript')
    hands(inner, service)

    const { clock, settings } = service
    inner.post<{ Body: { now?: string | number } }>('/clock', async ({ body }) => {
      clock.set(body?.now)
      return { now: clock.text() }
    })
    inner.post<{ Body: object }>('/settings', async ({ body }) => Object.assign(settings, body))

    /*
     * What the next answer of a service path is to be instead: a refusal, `{ path, code: 2001, message: '…' }`, other
     * data, `{ path, data: { code: 1000 } }`, or the true answer later, `{ path, hold: 2000 }` (milliseconds; `true`
     * until `/release` names the path). `times` makes it count for more answers, the path "/" for all of the service.
     */
    inner.post<{ Body: NextAnswer & { path?: string } }>('/next', async ({ body: { path, ...next } }) => {
      answers.order(required(path, 'path'), next)
      return {}
    })
    inner.post<{ Body: { path?: string } }>('/release', async ({ body }) => {
      answers.release(required(body.path, 'path'))
      return {}
    })
  }, { prefix: '/stand-in' })
}

/** Pages that the client opens in the system's browser, and the one that WeChat returns to. */
export function webPages(server: FastifyInstance, service: Service) {
  page(server, '/luhe-coh5/', 'links.html')
  page(server, '/site/product/:name', 'site.html')
  server.get('/site/sample.pdf', (_request, reply) => reply.type('application/pdf').send(writePdf('样例文件', ['用于试看。'])))
  server.get('/site/large-file.zip', (_request, reply) => reply.type('application/zip').header('Content-Length', LARGE).send(zeros(LARGE)))
  server.get<{ Querystring: { code?: string } }>('/luhe-coh5/invitation', ({ query }) => {
    const invitation = invitationOf(service, query.code)
    return { enterpriseName: service.store.companies.get(invitation?.entId)?.enterpriseName ?? '' }
  })
  server.get('/test_web/usrctr/wxweb_login/wxweb_login_fedback.html', (_request, reply) => reply.type('text/html').send(''))
}

/** The size of a download that is large enough to be stopped on its way. */
const LARGE = 500 * 1024 * 1024

function zeros(size: number): Readable {
  const piece = Buffer.alloc(64 * 1024)
  return Readable.from((function* () {
    for (let sent = 0; sent < size; sent += piece.length) yield piece
  })())
}

function page(server: FastifyInstance, path: string, file: string, type = 'text/html') {
  server.get(path, (_request, reply) => reply.type(`${type}; charset=utf-8`).send(readFileSync(join(pages, file))))
}
