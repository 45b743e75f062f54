import type { FastifyReply, FastifyRequest } from 'fastify'
import { Answer, Code } from './answers'
import type { FileStore } from './files/files'

/** What arrived, as one flat record: fields of a form, or of the envelope and its `data`. */
export async function readRequest(request: FastifyRequest, files: FileStore): Promise<Record<string, unknown>> {
  if (request.isMultipart()) return readForm(request, files)
  if (!isRecord(request.body)) return {}
  const { data, ...top } = request.body
  return { ...(isRecord(data) ? data : {}), ...top }
}

async function readForm(request: FastifyRequest, files: FileStore): Promise<Record<string, unknown>> {
  const form: Record<string, unknown> = {}
  try {
    for await (const part of request.parts()) {
      if (part.type === 'field') form[part.fieldname] = part.value
      else if (/^files?$/.test(part.fieldname)) form.file = await files.receive(part.file, part.filename ?? '')
      else part.file.resume()
    }
  } catch (error) {
    await files.discard(form.file)
    throw error
  }
  return form
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/** Refuses what can't be read, or on a full disk not be stored. The HTTP status stays 200: for any other the client shows its user nothing. */
export function refuseUnreadable(error: Error & { code?: string, syscall?: string }, request: FastifyRequest, reply: FastifyReply) {
  if (error.syscall) {
    console.error(`[service] ${request.url}`, error)
    return reply.code(200).send(new Answer(Code.FAULT, '服务内部错误').envelope)
  }
  const tooLarge = error.code === 'FST_ERR_CTP_BODY_TOO_LARGE' || error.code === 'FST_REQ_FILE_TOO_LARGE'
  return reply.code(200).send(new Answer(Code.REFUSED, tooLarge ? '上传的内容过大' : '请求格式有误').envelope)
}
