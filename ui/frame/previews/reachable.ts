/** What a frame is about to load, as far as it may be read. Other sites may tell no more than that they answer. */
async function answerOf(address: string): Promise<Response | undefined> {
  const look = new AbortController()
  const ask = (mode: RequestMode) => fetch(address, { mode, credentials: 'omit', signal: look.signal })
  try {
    return await ask('cors').catch(() => ask('no-cors'))
  } catch {
    return undefined
  } finally {
    // The frame loads it for itself.
    look.abort()
  }
}

/** Sites refuse questions that don't come from a frame, and show their own page for what is gone: any answer counts. */
export const isReachable = async (address: string) => !!await answerOf(address)

const isThere = ({ type, ok }: Response) => type === 'opaque' || ok

/** Why a frame would stay empty: nothing comes, or the site wants to stand in no frame of ours. */
export async function obstacleTo(address: string, isFile: boolean): Promise<'network' | 'site' | undefined> {
  const answer = await answerOf(address)
  if (!answer || (isFile && !isThere(answer))) return 'network'
  return forbidsFraming(answer) ? 'site' : undefined
}

/** The client's own page is a file, which not even `frame-ancestors *` covers. */
function forbidsFraming({ headers }: Response): boolean {
  const allowed = headers.get('Content-Security-Policy')?.match(/\bframe-ancestors\b[^;,]*/gi)
  return allowed ? !allowed.every(each => each.includes(' file:')) : /\b(?:deny|sameorigin)\b/i.test(headers.get('X-Frame-Options') ?? '')
}
