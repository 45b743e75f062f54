/** The answer that an iframe would get from this address. Of other sites one may learn no more than that they answer. */
async function answerOf(address: string): Promise<Response | undefined> {
  const look = new AbortController()
  const ask = (mode: RequestMode) => fetch(address, { mode, credentials: 'omit', signal: look.signal })
  try {
    return await ask('cors').catch(() => ask('no-cors'))
  } catch {
    return undefined
  } finally {
    // The rest isn't needed: the iframe loads the page by itself.
    look.abort()
  }
}

/** Any answer counts: a site may refuse a request that doesn't come from an iframe, and shows a page of its own for what is gone. */
export const isReachable = async (address: string) => !!await answerOf(address)

const isThere = ({ type, ok }: Response) => type === 'opaque' || ok

/** Why an iframe would stay empty: no answer comes, or the site forbids that we frame it. */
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
