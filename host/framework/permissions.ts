import { session, type WebFrameMain } from 'electron'
import { isInterface } from './start-page'

/** Without a rule Electron grants everything to everybody, the start of other programs included. */
export function limitPermissions(): void {
  const { defaultSession } = session
  defaultSession.setPermissionRequestHandler((contents, permission, answer, { isMainFrame }) => answer(mayUse(permission, isMainFrame, contents.mainFrame)))
  defaultSession.setPermissionCheckHandler((contents, permission, _origin, { isMainFrame }) => mayUse(permission, isMainFrame, contents?.mainFrame))
}

/** The interface copies, pastes and fills the screen, a framed video or document only fills the screen. */
export function mayUse(permission: string, isMainFrame: boolean, top: WebFrameMain | undefined): boolean {
  const isOwn = isMainFrame && isInterface(top)
  if (permission === 'fullscreen') return isOwn || !isMainFrame
  return isOwn && ['clipboard-sanitized-write', 'clipboard-read'].includes(permission)
}
