/** The service has answered, and won't do it however often it is asked. */
export class Refused extends Error {
  constructor(message: string, readonly status: number) {
    super(message)
  }
}

/** No answer came: the same request may succeed later. */
export class Unanswered extends Error {
  constructor() {
    super('网络异常，请稍后重试')
  }
}

const PATIENCE = 60_000

export async function request(address: string, options: RequestInit = {}): Promise<Response> {
  const response = await fetch(address, { ...options, signal: AbortSignal.timeout(PATIENCE) }).catch(() => undefined)
  if (!response || response.status >= 500) throw new Unanswered()
  if (response.ok) return response
  const { message } = await response.json() as { message: string }
  throw new Refused(message, response.status)
}

export async function contentOf(address: string) {
  return new Uint8Array(await (await request(address)).arrayBuffer())
}

export const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time))
