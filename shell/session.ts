import type * as Electron from 'electron'
import { EventEmitter } from 'node:events'
import type { Protocol, Session as Target } from './cdp'
import { Frame } from './frame'

type Rule<Details, Answer> = (details: Details, answer: (change: Answer) => void) => void

/** One web context for all windows: its requests' rules and its downloads. */
export class Session extends EventEmitter {
  private beforeSend: Rule<Electron.OnBeforeSendHeadersListenerDetails, Electron.BeforeSendResponse> | undefined
  private received: Rule<Electron.OnHeadersReceivedListenerDetails, Electron.HeadersReceivedResponse> | undefined

  readonly webRequest = {
    onBeforeSendHeaders: (rule: typeof this.beforeSend) => { this.beforeSend = rule },
    onHeadersReceived: (rule: typeof this.received) => { this.received = rule },
  }

  /** Lets a paused request go on, with what the host's rules make of its headers. */
  async pass(target: Target, paused: Protocol.Fetch.RequestPausedEvent): Promise<void> {
    const { requestId, responseStatusCode, responseErrorReason } = paused
    if ('oversized' in paused || responseErrorReason) await target.send('Fetch.continueRequest', { requestId })
    else if (responseStatusCode === undefined) await this.passRequest(target, paused)
    else await this.passResponse(target, paused)
  }

  private async passRequest(target: Target, paused: Protocol.Fetch.RequestPausedEvent) {
    const { requestId, request } = paused
    const { requestHeaders } = await decide(this.beforeSend, { ...detailsOf(paused), requestHeaders: request.headers })
    await target.send('Fetch.continueRequest', { requestId, headers: requestHeaders && entries(requestHeaders) })
  }

  private async passResponse(target: Target, paused: Protocol.Fetch.RequestPausedEvent) {
    const { requestId, responseStatusCode = 200, responseStatusText = '', responseHeaders = [] } = paused
    const before: Record<string, string[]> = {}
    for (const { name, value } of responseHeaders) (before[name] ??= []).push(value)
    const change = await decide(this.received, {
      ...detailsOf(paused), responseHeaders: before, statusCode: responseStatusCode, statusLine: `HTTP/1.1 ${responseStatusCode} ${responseStatusText}`,
    })
    if (!change.responseHeaders) return void await target.send('Fetch.continueResponse', { requestId })
    const headers = entries(change.responseHeaders)
    const status = Number(change.statusLine?.split(' ')[1] ?? responseStatusCode)
    // An answer without a body can be replaced whole, its status included.
    if (change.statusLine) await target.send('Fetch.fulfillRequest', { requestId, responseCode: status, responseHeaders: headers })
    else await target.send('Fetch.continueResponse', { requestId, responseCode: status, responseHeaders: headers })
  }
}

function decide<Details, Answer extends object>(rule: Rule<Details, Answer> | undefined, details: Details): Promise<Partial<Answer>> {
  return rule ? new Promise<Answer>(answer => rule(details, answer)) : Promise.resolve({})
}

const types: Record<string, Electron.OnHeadersReceivedListenerDetails['resourceType']> = {
  Image: 'image', Media: 'media', Font: 'font', Script: 'script', Stylesheet: 'stylesheet', XHR: 'xhr', Fetch: 'xhr', Preflight: 'xhr',
}

function detailsOf({ frameId, request, resourceType }: Protocol.Fetch.RequestPausedEvent) {
  const frame = Frame.find(frameId) as unknown as Electron.WebFrameMain | undefined
  const document = frame?.parent ? 'subFrame' as const : 'mainFrame' as const
  return {
    id: 0,
    url: request.url,
    method: request.method,
    frame,
    resourceType: resourceType === 'Document' ? document : types[resourceType] ?? 'other',
    referrer: request.headers.Referer ?? '',
    timestamp: Date.now(),
  }
}

function entries(headers: Record<string, string | string[]>): Protocol.Fetch.HeaderEntry[] {
  return Object.entries(headers).flatMap(([name, values]) => [values].flat().map(value => ({ name, value })))
}

export const defaultSession = new Session()
