import type { OperatingSystem, WindowSize } from '@/contract/host'
import { isElectron, quietly } from './bridge'
import { ipcApiRoute } from './channels'

export async function getOperatingSystem(): Promise<OperatingSystem | 'web' | false> {
  return window.host ? window.host.invoke(ipcApiRoute.getOperatingSystem) : 'web'
}

export async function initElctron(): Promise<void> {
  if (isElectron()) await getOperatingSystem()
}

export function openConsole(): void {
  quietly(window.host?.invoke(ipcApiRoute.openConsole))
}

/**
 * Whether the window has the size that its page needs. When the client starts, the main window has no address yet;
 * any other window was opened for one page, in the size that it keeps.
 */
let sized = Boolean(globalThis.location?.hash)

/** The small window that holds the sign-in screen alone. */
export function loginWindow({ width, height }: WindowSize): void {
  sized = false
  quietly(window.host?.invoke(ipcApiRoute.loginWindow, { width, height }))
}

/** The large window for everything but the sign-in screen. */
export function loginDesk(): void {
  sized = true
  quietly(window.host?.invoke(ipcApiRoute.loginDesk))
}

/** For a page that may be reached without passing the sign-in screen. */
export function growWindow(): void {
  if (!sized) loginDesk()
}

const PATIENCE = 2000
const farewells = new Set<() => Promise<unknown>>()

/** Lets a page save something before the user closes the window or ends the client. */
export function beforeClosing(save: () => Promise<unknown>): void {
  farewells.add(save)
}

async function bidFarewell(): Promise<void> {
  const saved = Promise.allSettled([...farewells].map(save => save()))
  await Promise.race([saved, new Promise(resolve => setTimeout(resolve, PATIENCE))])
}

export async function closeWindow(): Promise<void> {
  await bidFarewell()
  quietly(window.host?.invoke(ipcApiRoute.closeWindow))
}

export async function endClient(): Promise<void> {
  await bidFarewell()
  quietly(window.host?.invoke(ipcApiRoute.answerExit, true))
}

/** The host's copy of the access token, for requests that pages of the document server send. */
export function setWebToken(value: string): Promise<void> | undefined {
  return window.host?.invoke('controller.os.setJsonOsData', { key: 'webToken', value })
}
