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

/** The small window that holds the sign-in screen alone. */
export function loginWindow({ width, height }: WindowSize): void {
  quietly(window.host?.invoke(ipcApiRoute.loginWindow, { width, height }))
}

export function loginDesk(): void {
  quietly(window.host?.invoke(ipcApiRoute.loginDesk))
}

/** The host's copy of the access token, for requests that pages of the document server send. */
export function setWebToken(value: string): Promise<void> | undefined {
  return window.host?.invoke('controller.os.setJsonOsData', { key: 'webToken', value })
}
