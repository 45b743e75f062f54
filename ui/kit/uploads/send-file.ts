import axios from 'axios'
import { ElMessage } from 'element-plus'
import type { ResponseEnvelope } from '@/contract/envelope'
import type { StoredFile } from '@/contract/files'
import { liveToken } from '@/ui/core/request/access-token'
import { APP_ID, baseURL } from '@/ui/core/settings'
import { uploadFileFull } from '@/ui/core/utils/prompts'
import { isStored } from './files'

const STORAGE_FULL = 22002

/** Why an upload has failed. Without a code, no answer has come at all. */
export class UploadError extends Error {
  constructor(message: string, readonly code?: number) {
    super(message)
  }
}

export interface UploadOptions {
  token?: boolean
  headers?: Record<string, string>
  /** Stays below 100: a file is there when the answer says so. */
  onProgress?: (percent: number) => void
}

/**
 * Sends a form that holds a file, field by field in the given order; fields without a value are left out. It goes past
 * the request layer: an upload may take any time, and whatever the service answers, nobody is signed out by it.
 */
export async function sendFile(address: string, parts: Record<string, unknown>, options: UploadOptions = {}): Promise<StoredFile> {
  const form = new FormData()
  for (const [name, value] of Object.entries(parts)) {
    if (value != null) form.append(name, value instanceof Blob ? value : String(value))
  }
  const { code, message, data } = await post<StoredFile>(address, form, options)
  if (code !== 0) throw new UploadError(message || '上传失败', code ?? NaN)
  if (!data || !isStored(data)) throw new UploadError('上传失败', code)
  return data
}

export async function post<Data>(address: string, body: object, { token, headers, onProgress }: UploadOptions): Promise<ResponseEnvelope<Data>> {
  // Files may be sent to a separate storage host, which must not get the access token.
  const accessToken = token && new URL(address).origin === new URL(baseURL).origin && await liveToken()
  const { data } = await axios.post<ResponseEnvelope<Data>>(address, body, {
    headers: { applicationId: APP_ID, ...accessToken ? { 'Access-Token': accessToken } : {}, ...headers },
    onUploadProgress: ({ loaded, total }) => total && onProgress?.(Math.min(99, loaded / total * 100)),
  })
  return data
}

/** Turns whatever went wrong into an `UploadError`, so that every upload comes to an end. */
export function uploadErrorOf(failure: unknown): UploadError {
  if (failure instanceof UploadError) return failure
  console.warn('[upload error]:', failure)
  return new UploadError('上传失败')
}

export function tellFailure({ code, message }: UploadError): void {
  if (code === STORAGE_FULL) uploadFileFull()
  else tellUntilSeen(message)
}

const unseen = new Set<string>()

/** An upload takes long, and whoever picked the file may be at another window when it fails: the message waits for them. */
export function tellUntilSeen(message: string): void {
  if (document.hasFocus()) return void ElMessage.error({ message, grouping: true })
  // Grouped with an equal message that vanishes by itself, this one would vanish, too.
  const grouping = unseen.has(message)
  unseen.add(message)
  ElMessage.error({ message, grouping, duration: 0, showClose: true, onClose: () => unseen.delete(message) })
}
