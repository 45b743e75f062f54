import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { CodeSending, SmsCode } from '@/contract/accounts/codes'
import type { ResponseEnvelope } from '@/contract/envelope'
import type { StoredFile, Upload } from '@/contract/files'
import type { RequestOf, ServicePath } from '@/contract/services'
import type { Sent } from './engine/gateway'
import type { Settings } from './engine/settings'
import { copySamples } from './samples/copies'
import { startServer, type Running } from './server'

type UploadPath = { [Path in ServicePath]: Upload extends RequestOf<Path> ? Path : never }[ServicePath]

/**
 * A service of its own for a test. `call` posts as the client does and answers the whole envelope;
 * `signIn` gives the access token of a sample account.
 */
export async function startTestService({ samples = true, settings }: { samples?: boolean, settings?: Partial<Settings> } = {}) {
  const folder = await mkdtemp(join(tmpdir(), 'vuru-service-'))
  if (samples) await copySamples(process.env.SAMPLES!, folder)
  const server = await startServer({ folder, port: 0, samples, settings })
  return {
    ...server, folder, ...callsTo(server),
    stop: async () => {
      await server.close()
      await rm(folder, { recursive: true, force: true })
    },
  }
}

export type TestService = Awaited<ReturnType<typeof startTestService>>

/** What the client asks of a running service, without the client. */
export function callsTo(server: Running) {
  async function call<Path extends ServicePath>(path: Path, request: RequestOf<Path>, token = ''): Promise<ResponseEnvelope<Sent<Path>>> {
    const { pageNum, pageSize, pageNeedCount, sortField, sortOrder, ...data } = request as Record<string, unknown>
    const response = await fetch(server.address + path, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'Access-Token': token },
      body: JSON.stringify({ pageNum, pageSize, pageNeedCount, sortField, sortOrder, data }),
    })
    return await response.json() as ResponseEnvelope<Sent<Path>>
  }

  /** Posts a file as the client's upload fields do. */
  async function upload<Path extends UploadPath>(path: Path, name: string, content: string, token = ''): Promise<ResponseEnvelope<StoredFile>> {
    const form = new FormData()
    form.append('file', new Blob([content]), name)
    const response = await fetch(server.address + path, { method: 'POST', headers: { 'Access-Token': token }, body: form })
    return await response.json() as ResponseEnvelope<StoredFile>
  }

  async function signIn(mobile: string): Promise<string> {
    const loginPwd = server.service.settings.samplePassword
    const { data } = await call('/lh-usrctr/pws/usrctr/pwd_loginflow/do_login', { loginCode: mobile, loginPwd })
    if (!('token' in data)) throw new Error(`${mobile} can't sign in`)
    return data.token
  }

  /** What a user types after a code was sent, with its ticket. */
  function typed(sending: CodeSending): Required<SmsCode> {
    if (sending.sendStatus !== 1) throw new Error('No code was sent')
    return { smsCode: server.service.store.codes.get(sending.sign)!.code, smsCodeSign: sending.sign, smsCodeExpiredTime: sending.expiredTime }
  }

  return { call, upload, signIn, typed }
}
