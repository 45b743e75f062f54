import type { FastifyReply, FastifyRequest } from 'fastify'
import { createReadStream } from 'node:fs'
import { extname } from 'node:path'

/** The files that a browser may show itself. All others are downloaded. */
const shown: Record<string, string> = {
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.svg': 'image/svg+xml',
  '.pdf': 'application/pdf',
  '.mp4': 'video/mp4',
  '.m3u8': 'application/vnd.apple.mpegurl',
  '.ts': 'video/mp2t',
}

interface SentFile {
  path: string
  fileName: string
  byteSize: number
  /** Another one whenever the content has changed. */
  tag: string
}

/** Sends the file under its own name, whole or the part that was asked for. */
export function sendFile(request: FastifyRequest, reply: FastifyReply, file: SentFile, download: boolean) {
  const { path, fileName, byteSize } = file
  const type = shown[extname(fileName).toLowerCase()]
  reply
    .header('Content-Type', type ?? 'application/octet-stream')
    .header('Content-Disposition', `${type && !download ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeName(fileName)}`)
    .header('X-Content-Type-Options', 'nosniff')
    // A drawing may hold scripts, which run when it is opened by itself.
    .headers(type === 'image/svg+xml' ? { 'Content-Security-Policy': 'sandbox' } : {})
    .header('Accept-Ranges', 'bytes')
    .header('ETag', `"${file.tag}"`)

  const range = rangeOf(request.headers.range, request.headers['if-range']?.toString(), file)
  if (range === 'beyond') return reply.code(416).header('Content-Range', `bytes */${byteSize}`).send()
  if (!range) return reply.header('Content-Length', byteSize).send(createReadStream(path))
  return reply.code(206)
    .header('Content-Length', range.end - range.start + 1)
    .header('Content-Range', `bytes ${range.start}-${range.end}/${byteSize}`)
    .send(createReadStream(path, range))
}

function encodeName(name: string): string {
  return encodeURIComponent(name).replace(/['()*]/g, sign => `%${sign.charCodeAt(0).toString(16)}`)
}

/** One range, as players and paused downloads ask for it; a changed file is sent whole. */
function rangeOf(header: string | undefined, condition: string | undefined, { byteSize, tag }: SentFile) {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (first === undefined || (!first && !last) || (condition && condition !== `"${tag}"`)) return undefined
  const start = first ? Number(first) : Math.max(0, byteSize - Number(last))
  const end = first && last ? Math.min(Number(last), byteSize - 1) : byteSize - 1
  return start > end ? 'beyond' : { start, end }
}
