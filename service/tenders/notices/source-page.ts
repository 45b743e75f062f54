/*
 * Builds the link to a notice's original publication and serves the page behind it. Both sides
 * depend on `hasSource`, so a notice without a source gets neither link nor page.
 */
import type { FastifyInstance } from 'fastify'
import type { Service } from '../../service'
import type { TenderNotice } from '../records'
import { published } from '../sections'

/** Where the notice was first published, or "". */
export function sourceUrl({ address }: Pick<Service, 'address'>, notice: TenderNotice): string {
  // The path has to stay in step with the route that `sourcePages` registers.
  return notice.hasSource ? `${address()}/notices/${notice.noticeId}` : ''
}

/** Stands for the trading centres' own sites. */
export function sourcePages(server: FastifyInstance, service: Service) {
  server.get<{ Params: { noticeId: string } }>('/notices/:noticeId', async ({ params }, reply) => {
    // The parameter is text, so the id is converted before comparing. Only published notices are
    // searched; others answer 404.
    const entry = published(service).find(({ notice }) => String(notice.noticeId) === params.noticeId && notice.hasSource)
    if (!entry) return reply.code(404).send('公告不存在')
    // Turns "<" into "&#60;" and "&" into "&#38;", so that a project's name shows as text in the
    // title and heading.
    const title = entry.section.projName.replace(/[<&]/g, character => `&#${character.charCodeAt(0)};`)
    return reply.type('text/html; charset=utf-8').send(`<!doctype html><html lang="zh-CN"><title>${title}</title>
<style>body { max-width: 860px; margin: 40px auto; padding: 0 24px; font: 16px/1.9 sans-serif; color: #262626 }</style>
<h1>${title}</h1><p>发布时间：${entry.notice.noticeTime}</p>${entry.notice.html}</html>`)
  })
}
