import { EventEmitter } from 'node:events'
import type { Protocol, Session as Target } from './browser/cdp'
import { Frame } from './frame'

type Headers = Record<string, string | string[]>

interface Change {
  requestHeaders?: Headers
  responseHeaders?: Headers
  statusLine?: string
}

type Rule = (details: Change & { url: string, method: string, frame: Frame | undefined }, answer: (change: Change) => void) => void

type PermissionCheck = (contents: unknown, permission: string, origin: string, asker: { isMainFrame: boolean, requestingUrl: string }) => boolean

const unchanged: Rule = (_details, answer) => answer({})

/** One web context for all windows: its requests' rules and its downloads. */
export class Session extends EventEmitter {
  private beforeSend = unchanged
  private received = unchanged

  /** The filters ask for web addresses alone, and no others come this far, so they are ignored. */
  readonly webRequest = {
    onBeforeSendHeaders: (_filter: object, rule: Rule) => { this.beforeSend = rule },
    onHeadersReceived: (_filter: object, rule: Rule) => { this.received = rule },
  }

  /** The browser can't ask the host: it is told beforehand what a page may do, and asks its user about the rest. */
  mayUse: PermissionCheck = () => false
  setPermissionRequestHandler = () => undefined
  setPermissionCheckHandler = (check: PermissionCheck) => { this.mayUse = check }

  /** Lets a paused request go on, with what the host's rules make of its headers. */
  async pass(target: Target, paused: Protocol.Fetch.RequestPausedEvent): Promise<void> {
    const { requestId, responseStatusCode, responseErrorReason } = paused
    if ('oversized' in paused || responseErrorReason) await target.send('Fetch.continueRequest', { requestId })
    else if (responseStatusCode === undefined) await this.passRequest(target, paused)
    else await this.passResponse(target, paused, responseStatusCode)
  }

  private async passRequest(target: Target, paused: Protocol.Fetch.RequestPausedEvent) {
    const { requestHeaders } = await decide(this.beforeSend, paused, { requestHeaders: paused.request.headers })
    await target.send('Fetch.continueRequest', { requestId: paused.requestId, headers: requestHeaders && entries(requestHeaders) })
  }

  private async passResponse(target: Target, paused: Protocol.Fetch.RequestPausedEvent, status: number) {
    const { requestId } = paused
    const before: Record<string, string[]> = {}
    for (const { name, value } of paused.responseHeaders ?? []) (before[name] ??= []).push(value)
    const { responseHeaders, statusLine } = await decide(this.received, paused, { responseHeaders: before })
    const headers = responseHeaders && entries(responseHeaders)
    // An answer without a body can be replaced whole, its status included.
    if (statusLine) await target.send('Fetch.fulfillRequest', { requestId, responseCode: Number(statusLine.split(' ')[1]), responseHeaders: headers })
    else await target.send('Fetch.continueResponse', { requestId, ...headers && { responseCode: status, responseHeaders: headers } })
  }
}

function decide(rule: Rule, { request: { url, method }, frameId }: Protocol.Fetch.RequestPausedEvent, headers: Change): Promise<Change> {
  return new Promise(answer => rule({ url, method, frame: Frame.find(frameId), ...headers }, answer))
}

function entries(headers: Headers): Protocol.Fetch.HeaderEntry[] {
  return Object.entries(headers).flatMap(([name, values]) => [values].flat().map(value => ({ name, value })))
}

export const defaultSession = new Session()
