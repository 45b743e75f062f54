/*
 * Sends files by name from one folder, which is created when the route is registered. The folder
 * is looked into at each request, so a file put there later is served without a restart.
 */
import type { FastifyInstance } from 'fastify'
import { mkdirSync } from 'node:fs'
import { stat } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { sendFile } from '../engine/files/send-file'
import type { Service } from '../service'

/** Where the client looks for its updates: whatever lies in the data folder's `updates`, nothing at first. */
export function updateFeed(server: FastifyInstance, { folder }: Service) {
  const updates = join(folder, 'updates')
  mkdirSync(updates, { recursive: true })

  server.get<{ Params: { name: string } }>('/lh-comp/pws/sysctr/appclt_vs/electron/:name', async (request, reply) => {
    // Only the last part of the name counts: "../a.yml" becomes "a.yml".
    const fileName = basename(request.params.name)
    const path = join(updates, fileName)
    const file = await stat(path).catch(() => undefined)
    // Covers a missing file, whose failed stat gives undefined, and a folder, to which a name such
    // as ".." would lead.
    if (!file?.isFile()) return reply.code(404).send('文件不存在')
    // Size and time of change make up the tag, so it can be had without reading the content.
    return sendFile(request, reply, { path, fileName, byteSize: file.size, tag: `${file.size}-${file.mtimeMs}` }, true)
  })
}
