/*
 * Connects `/files` to the file store: a GET opens a file by id and key and leaves the sending to
 * `sendFile`, while a POST uses up a permission to store one file.
 */
import type { FastifyInstance } from 'fastify'
import type { Service } from '../../service'
import { Answer, Code, Refusal } from '../answers'
import { readRequest, refuseUnreadable } from '../requests'
import { sendFile } from './send-file'

export function fileRoutes(server: FastifyInstance, { files }: Service) {
  server.get<{ Params: { id: string }, Querystring: { k?: string, isDownload?: string } }>('/files/:id', async (request, reply) => {
    const { k = '', isDownload } = request.query
    // A key given twice arrives as an array; as text it matches no file, so the answer is 404.
    const file = files.open(request.params.id, String(k))
    return file ? sendFile(request, reply, file, isDownload === '1') : reply.code(404).send('文件不存在')
  })

  // Stands for the storage host: takes a file for which a permission was given out, and answers like an upload.
  server.post('/files', { errorHandler: refuseUnreadable }, async (request) => {
    const form = await readRequest(request, files)
    try {
      return new Answer(Code.DONE, 'success', files.show(files.keepPermitted(form.file, form.signature).fileId)).envelope
    } catch (error) {
      if (error instanceof Refusal) return new Answer(error.code, error.message).envelope
      throw error
    } finally {
      // Runs after success too, when the store has already moved the file away and nothing is left
      // to delete.
      await files.discard(form.file)
    }
  })
}
