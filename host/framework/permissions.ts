import { session, type WebFrameMain } from 'electron'
import { documentServers } from '../config/settings'
import { isInterface } from './start-page'

interface Asker {
  isMainFrame: boolean
  requestingUrl?: string
}

/** Without a rule Electron grants everything to everybody, the start of other programs included. */
export function limitPermissions(): void {
  const { defaultSession } = session
  defaultSession.setPermissionRequestHandler((contents, permission, answer, asker) => answer(mayUse(permission, asker, contents.mainFrame)))
  defaultSession.setPermissionCheckHandler((contents, permission, _origin, asker) => mayUse(permission, asker, contents?.mainFrame))
}

/** Lets the interface copy, paste and fill the screen, a document server's editor copy and paste, and any framed video or document fill the screen. */
export function mayUse(permission: string, { isMainFrame, requestingUrl = '' }: Asker, top: WebFrameMain | undefined): boolean {
  const isOwn = isMainFrame && isInterface(top)
  if (permission === 'fullscreen') return isOwn || !isMainFrame
  const isEditor = !isMainFrame && documentServers.some(origin => requestingUrl.startsWith(`${origin}/`))
  return (isOwn || isEditor) && ['clipboard-sanitized-write', 'clipboard-read'].includes(permission)
}
