import type { WebFrameMain } from 'electron'
import { pathToFileURL } from 'node:url'
import { config } from './config'
import { homeDir } from './paths'

/** The interface's own page: built beside the host, or served by a development server. */
export const startPage: string = (() => {
  const { enable, url } = config.get('remoteUrl')
  if (enable) return new URL(url).href
  const { protocol, indexPath } = config.get('mainServer')
  return protocol === 'file://' ? asBrowserWrites(pathToFileURL(homeDir() + indexPath).href) : protocol + indexPath
})()

/** The origin that a download or a request of the interface names. */
export const interfaceOrigin = startPage.startsWith('file:') ? 'file://' : new URL(startPage).origin

/** A Windows program may be started from "c:\…", while the browser always writes "C:". */
export function asBrowserWrites(fileUrl: string): string {
  return fileUrl.replace(/^file:\/\/\/[a-z]:/, start => start.slice(0, -2) + start.slice(-2).toUpperCase())
}

/** Every local file shares one origin, so the path counts as well; what follows "#" or "?" is the interface's own. */
export function isStartPage(url: string): boolean {
  return withoutQuery(url) === withoutQuery(startPage)
}

/**
 * Foreign sites are framed in the interface and could lead its window away: only the top frame of a window
 * that shows the interface itself has a say.
 */
export function isInterface(frame: WebFrameMain | null | undefined): boolean {
  return !!frame && !frame.parent && isStartPage(frame.url)
}

export const withoutQuery = (url: string) => url.split(/[?#]/, 1)[0]
