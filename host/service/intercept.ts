import { webFrameMain, type BrowserWindow, type WebFrameMain } from 'electron'
import { applicationId, documentServers, gateway } from '../config/settings'
import { Component, the } from '../framework/registry'
import { isInterface } from '../framework/start-page'
import { StorageService } from './database/userData'

/** What lets a page read an answer from another origin. */
const readable = {
  'Access-Control-Allow-Origin': ['*'],
  'Access-Control-Allow-Headers': ['*'],
  'Access-Control-Allow-Methods': ['*'],
  'Access-Control-Expose-Headers': ['*'],
  // Otherwise the browser forgets this permission after five seconds, and asks for it again before the next request.
  'Access-Control-Max-Age': ['7200'],
}

/** Only requests to the web are intercepted: the interface's own files load sooner without that. */
const web = { urls: ['http://*/*', 'https://*/*'] }

export class InterceptService extends Component {
  /**
   * Two rules for the requests of the window's web context. Requests for office documents get the user's token
   * and the application id, where sender and target may know them. Answers to the interface are readable to it,
   * whatever their origin; framed foreign sites stay under the browser's own rules.
   */
  interceptRequests(window: BrowserWindow): void {
    const { webRequest } = window.webContents.session

    webRequest.onBeforeSendHeaders(web, ({ url, frame, requestHeaders }, answer) => {
      const marked = Object.entries(requestHeaders).some(([name, value]) => name.toLowerCase() === 'only-office' && value === 'onlyOffice')
      const granted = documentServers.includes(originOf(url)) && (isInterface(frame) || isDocumentServer(frame))
      if (!marked || !granted) return answer({})
      answer({ requestHeaders: withHeaders(requestHeaders, { 'Access-Token': the(StorageService).findToken(), applicationId }) })
    })

    webRequest.onHeadersReceived(web, ({ url, frame, method, responseHeaders = {} }, answer) => {
      const granted = isInterface(frame) || (isDocumentServer(frame) && originOf(url) === originOf(gateway))
      if (!granted) return answer({})
      answer({
        responseHeaders: withHeaders(responseHeaders, readable),
        // The browser asks this before a request, and not every server knows how to answer.
        ...(method === 'OPTIONS' ? { statusLine: 'HTTP/1.1 204 No Content' } : {}),
      })
    })
  }

  /**
   * The WeChat widget moves the whole window to its callback address from inside a frame, which the browser
   * allows only to a frame that the user has touched. On the sign-in page that touch is given to every frame.
   */
  allowSignInFrames({ webContents }: BrowserWindow): void {
    webContents.on('did-frame-finish-load', (_event, _isMainFrame, processId, routingId) => {
      if (!isInterface(webContents.mainFrame) || !/^#\/login(\?|$)/.test(new URL(webContents.getURL()).hash)) return
      webFrameMain.fromId(processId, routingId)?.executeJavaScript('0', true).catch(() => undefined)
    })
  }
}

function isDocumentServer(frame: WebFrameMain | null | undefined): boolean {
  return !!frame && documentServers.includes(frame.origin)
}

function originOf(url: string): string {
  return URL.canParse(url) ? new URL(url).origin : ''
}

/** Adds the other headers, in place of those that are there under the same names, in whatever case. */
function withHeaders<Value>(headers: Record<string, Value>, others: Record<string, Value>): Record<string, Value> {
  const replaced = new Set(Object.keys(others).map(name => name.toLowerCase()))
  return { ...Object.fromEntries(Object.entries(headers).filter(([name]) => !replaced.has(name.toLowerCase()))), ...others }
}
