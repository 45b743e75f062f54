import { spawn } from 'node:child_process'
import { EventEmitter } from 'node:events'
import { app } from './app'
import { Frame } from './frame'
import { defaultSession } from './session'
import { BrowserWindow } from './window'

/*
 * What the host imports from "electron", on the system's Chromium. Only what it uses is here.
 */
export { app, BrowserWindow }
export { ipcMain } from './ipc'
export { screen } from './screen'
export { net } from './net'

export const webFrameMain = { fromId: (processId: number, routingId: number) => Frame.fromId(processId, routingId) }

const open = async (target: string) => void spawn('xdg-open', [target], { detached: true, stdio: 'ignore' }).on('error', () => undefined).unref()
export const shell = { openExternal: open, openPath: open }

/** There is no key store: whoever asks keeps secrets in memory. */
export const safeStorage = {
  isEncryptionAvailable: () => false,
  getSelectedStorageBackend: () => 'basic_text',
}

/** Downloads and updates share one session. */
export const session = { defaultSession, fromPartition: () => defaultSession }

/** Tray and menus remember what they were told; there is no place to show them. */
export class Tray extends EventEmitter {
  setToolTip() {}
  setContextMenu() {}
}

/** The host uses it on macOS alone. */
export const nativeImage = {}

export const Menu = { setApplicationMenu: () => undefined, buildFromTemplate: (items: object[]) => ({ items }) }
