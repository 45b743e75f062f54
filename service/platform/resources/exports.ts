/*
 * Lists export files, shows their details and sends them for download. A download takes two calls:
 * a signed-in user first gets a random token, of which only the hash is stored, and the file route
 * then accepts that token together with the same paidResId. The first accepted use marks the row,
 * which puts it into the user's download history and raises the file's count. The file list and
 * the history both go through pageOf, so the same filters work on both.
 */
import type { FastifyInstance } from 'fastify'
import { randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import type { ExportFile, ExportFileQuery, ExportServices } from '@/contract/platform/exports'
import { found } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import { sha256Of } from '../../engine/files/files'
import { sendFile } from '../../engine/files/send-file'
import type { Handlers, Incoming } from '../../engine/gateway'
import { equals, newestFirst, page } from '../../engine/lists'
import type { Service } from '../../service'
import { regionFilter, regionFullName } from '../reference/regions'
import type { ExportRecord } from './records'

/**
 * Ten minutes in milliseconds, the unit of clock.now().
 */
const TOKEN_LIFE = 10 * 60_000

export const exportFiles: Handlers<keyof ExportServices> = {
  '/lh-comp/pws/mdrs/paid/do_havedate_subnode_tree_list_get': ({ store }) =>
    [...new Set(store.exportFiles.all().map(file => file.regionCode))].sort()
      .map(regionCode => ({ regionCode, regionFullName: regionFullName(regionCode) })),

  '/lh-comp/pws/mdrs/paid/file/list': call => pageOf(call, newestFirst(call.store.exportFiles.all(), file => file.optTime)),

  '/lh-comp/uws/mdrs/paid/download/history': (call) => {
    // Tokens that were never used are no downloads, so only rows with a firstUse count. Sorting
    // comes before the Set below, which keeps the first of equal ids: a file fetched on Monday and
    // on Friday stands at Friday's place.
    const used = newestFirst(call.store.downloads.filter(row => row.userId === call.viewer.userId && Boolean(row.firstUse)), row => row.firstUse)
    // A file that is gone from the table drops out of the history.
    return pageOf(call, [...new Set(used.map(row => row.paidResId))].flatMap(paidResId => call.store.exportFiles.get(paidResId) ?? []))
  },

  '/lh-comp/pws/mdrs/paid/file/detail': ({ request, store, files }) => show(files, found(store.exportFiles.get(request.paidResId))),

  '/lh-comp/uws/mdrs/paid/get/token': ({ request, store, clock, viewer }) => {
    // The id is taken from the row found, not from the request, since the file route compares it
    // strictly with the row's own number.
    const { paidResId } = found(store.exportFiles.get(request.paidResId))
    // Clears the expired tokens of all users but spares the used ones, which are the download
    // history.
    store.downloads.removeWhere(row => row.end < clock.now() && !row.firstUse)
    // 24 bytes make 48 hex digits. The token itself leaves only with this answer and cannot be
    // read back from the table.
    const token = randomBytes(24).toString('hex')
    store.downloads.put({ tokenHash: sha256Of(token), userId: viewer.userId, paidResId, end: clock.now() + TOKEN_LIFE })
    return { token }
  },
}

/** A download's token may be used again until it ends, since paused downloads do so. Only the first use is counted. */
export function exportRoutes(server: FastifyInstance, { store, files, clock, transaction }: Service) {
  server.get<{ Querystring: { paidResId?: string, token?: string } }>('/lh-comp/pws/mdrs/paid/down/file', async (request, reply) => {
    const { paidResId, token = '' } = request.query
    // Rows are keyed by the hash, so the token is hashed before the lookup. String also turns a
    // parameter that was sent twice, and so arrives as an array, into text.
    const download = store.downloads.get(sha256Of(String(token)))
    const file = store.exportFiles.get(paidResId)
    // An unknown token, an unknown file, a token for another file and an expired one all get the
    // same answer.
    if (!download || !file || download.paidResId !== file.paidResId || download.end < clock.now()) return reply.code(403).send('下载凭证无效或已过期')
    if (!download.firstUse) {
      // Both changes belong together, or the history and the count would drift apart. Nothing is
      // awaited between reading the rows and this point, so the count read above is still current.
      transaction(() => {
        store.downloads.patch(download.tokenHash, { firstUse: clock.text() })
        store.exportFiles.patch(file.paidResId, { downloadCount: file.downloadCount + 1 })
      })
    }
    return sendFile(request, reply, files.content(file.fileId), true)
  })
}

/**
 * Filtering keeps the order of the rows, so callers sort them first.
 */
function pageOf({ request, files }: Service & { request: Incoming<ExportFileQuery> }, rows: Stored<ExportRecord>[]) {
  const inRegion = regionFilter(request.addrCode)
  return page(rows.filter(row => inRegion(row.regionCode) && equals(row.month, request.resDate) && equals(row.type, request.resFileType)),
    request, row => show(files, row))
}

/**
 * Takes out what the client should get in another form or not at all; the rest of the row goes out
 * as it is. A field added to ExportRecord is therefore sent too, unless it is named here.
 */
function show(files: Service['files'], { regionCode, fileId, cover, previews, month: _month, type: _type, ...described }: Stored<ExportRecord>): ExportFile {
  // The suffix comes from the file's name: "a.pdf" gives ".pdf" and then "pdf", and a name without
  // a dot gives an empty text.
  const { fileName, byteSize } = files.show(fileId)
  return {
    ...described,
    addrName: regionFullName(regionCode),
    fileByteSize: byteSize,
    fileSuffixType: extname(fileName).slice(1),
    coverImgJson: files.picture(cover),
    previewImgJsonArr: previews.map(picture => files.picture(picture)),
  }
}
