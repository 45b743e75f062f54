/*
 * Sends stored files to requests that have the right key in their address, and takes posted files
 * at `/files`. A GET opens the file, sets the headers, and then lets `rangeOf` decide between the
 * whole file, a part of it and status 416. A POST answers with an envelope, in which a refusal is
 * a code and not an HTTP status.
 */
import { createReadStream } from 'node:fs'
import { extname } from 'node:path'
import type { FastifyInstance } from 'fastify'
import type { Service } from '../service'
import { Answer, Code, Refusal } from './answers'
import { readRequest, refuseUnreadable } from './requests'

/** What a browser may show in place. Everything else is handed over as a download. */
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

export function fileRoutes(server: FastifyInstance, { files }: Service) {
  server.get<{ Params: { id: string }, Querystring: { k?: string, isDownload?: string } }>('/files/:id', async (request, reply) => {
    const { k = '', isDownload } = request.query
    const opened = files.open(request.params.id, k)
    if (!opened) return reply.code(404).send('文件不存在')

    const { file, path } = opened
    const type = shown[extname(file.fileName).toLowerCase()]
    // The lower-cased suffix decides: `a.PNG` is shown in place and `a.html` is downloaded, while
    // `isDownload=1` makes even a picture a download.
    const place = type && isDownload !== '1' ? 'inline' : 'attachment'
    reply
      .header('Content-Type', type ?? 'application/octet-stream')
      .header('Content-Disposition', `${place}; filename*=UTF-8''${encodeName(file.fileName)}`)
      .header('X-Content-Type-Options', 'nosniff')
      // A drawing may hold scripts, which run when it is opened by itself.
      .headers(type === 'image/svg+xml' ? { 'Content-Security-Policy': 'sandbox' } : {})
      .header('Accept-Ranges', 'bytes')
      .header('ETag', `"${file.sha256}"`)

    const range = rangeOf(request.headers.range, request.headers['if-range']?.toString(), file)
    if (range === 'beyond') return reply.code(416).header('Content-Range', `bytes */${file.byteSize}`).send()
    if (!range) return reply.header('Content-Length', file.byteSize).send(createReadStream(path))
    return reply.code(206)
      .header('Content-Length', range.end - range.start + 1)
      .header('Content-Range', `bytes ${range.start}-${range.end}/${file.byteSize}`)
      .send(createReadStream(path, range))
  })

  // The storage host: takes the form that a permission was given out for and answers like an upload.
  server.post('/files', { errorHandler: refuseUnreadable }, async (request) => {
    const form = await readRequest(request, files)
    try {
      return new Answer(Code.DONE, 'success', files.show(files.keepPermitted(form.file, form.signature).fileId)).envelope
    } catch (error) {
      if (error instanceof Refusal) return new Answer(error.code, error.message).envelope
      throw error
    } finally {
      // A file that was kept has already moved away, so this deletes only one that was not.
      await files.discard(form.file)
    }
  })
}

/**
 * `encodeURIComponent` leaves these four signs alone, but `filename*` doesn't allow them:
 * `a(1).pdf` becomes `a%281%29.pdf`.
 */
function encodeName(name: string): string {
  return encodeURIComponent(name).replace(/['()*]/g, sign => `%${sign.charCodeAt(0).toString(16)}`)
}

/** One range, as players and paused downloads ask for it; a changed file is sent whole. */
function rangeOf(header: string | undefined, condition: string | undefined, { byteSize, sha256 }: { byteSize: number, sha256: string }) {
  // Several ranges, as in `bytes=0-1,4-5`, don't match the pattern, so the whole file is sent.
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (first === undefined || (!first && !last) || (condition && condition !== `"${sha256}"`)) return undefined
  // Without a first number, the last one counts from the end: of 10 bytes, `bytes=-4` gives 6 to
  // 9, and `bytes=-20` starts at 0.
  const start = first ? Number(first) : Math.max(0, byteSize - Number(last))
  const end = first && last ? Math.min(Number(last), byteSize - 1) : byteSize - 1
  // Both ends are inclusive. For 10 bytes, `bytes=10-` gives start 10 and end 9, which is beyond
  // the file; an empty file has end -1, so no range fits it.
  return start > end ? 'beyond' : { start, end }
}
