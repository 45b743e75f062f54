import { session } from 'electron'
import { isStartPage } from './start-page'

interface Asker {
  requestingUrl?: string
  isMainFrame: boolean
}

/** Without a rule Electron grants everything to everybody, the start of other programs included. */
export function limitPermissions(): void {
  const { defaultSession } = session
  defaultSession.setPermissionRequestHandler((_contents, permission, answer, asker) => answer(mayUse(permission, asker)))
  defaultSession.setPermissionCheckHandler((_contents, permission, _origin, asker) => mayUse(permission, asker))
}

/** The interface copies and fills the screen, a framed video or document only fills the screen. */
export function mayUse(permission: string, { requestingUrl = '', isMainFrame }: Asker): boolean {
  const isInterface = isMainFrame && isStartPage(requestingUrl)
  if (permission === 'fullscreen') return isInterface || !isMainFrame
  return permission === 'clipboard-sanitized-write' && isInterface
}
