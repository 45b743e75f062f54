import { BrowserWindow, type IpcMainInvokeEvent } from 'electron'
import { pick } from 'lodash-es'
import type { SubWindowOptions, WindowSize } from '@/contract/host'
import { Controller, type ChannelsOf } from '../framework/controllers'
import { send } from '../framework/events'
import { answerExit, endClient } from '../framework/exit'
import { log } from '../framework/logger'
import { windows } from '../framework/windows'
import { services } from '../service/services'

/** The options that a page may set for a window that it opens. All others are the same for every window. */
const OPTIONS = ['title', 'width', 'height', 'x', 'y', 'frame', 'center', 'resizable', 'show', 'backgroundColor'] satisfies (keyof SubWindowOptions)[]

export class FormController extends Controller implements ChannelsOf<'forms'> {
  minimizeWindow(_argument: void, event: IpcMainInvokeEvent) {
    clickedWindow(event).minimize()
    return 'minimize' as const
  }

  maximizeWindow(_argument: void, event: IpcMainInvokeEvent) {
    const window = clickedWindow(event)
    if (!window.isMaximized()) {
      window.maximize()
      return 'maximize' as const
    }
    window.unmaximize()
    window.center()
    return 'unmaximize' as const
  }

  closeWindow(_argument: void, event: IpcMainInvokeEvent) {
    const window = clickedWindow(event)
    if (window === windows.main) endClient()
    else closeSubWindow(window)
  }

  answerExit(mayGo: boolean) {
    answerExit(mayGo)
  }

  closeSubWindow(name: string) {
    const window = windows.find(windows.contentsId(name))
    if (window && window !== windows.main) closeSubWindow(window)
  }

  loginWindow({ width, height }: WindowSize) {
    const window = windows.main
    if (window.isMaximized()) window.unmaximize()
    window.setMinimumSize(width, height)
    window.setSize(width, height)
    window.setResizable(false)
    window.center()
    window.show()
    window.focus()
  }

  restoreWindow(size: Partial<WindowSize> | void) {
    const window = windows.main
    window.setSize(size?.width || 1600, size?.height || 900)
    window.setResizable(true)
    window.center()
    window.show()
    window.focus()
    services('form').setMinimumResolution()
  }

  loginDesk() {
    const window = windows.main
    window.setResizable(true)
    window.show()
    window.focus()
    window.center()
    window.maximize()
    services('form').setMinimumResolution()
  }

  openConsole(_argument: void, event: IpcMainInvokeEvent) {
    clickedWindow(event).webContents.openDevTools()
  }

  openNewWindow({ content, windowName, windowConfig }: { content: string, windowName: string, windowConfig?: SubWindowOptions }) {
    const open = windows.find(windows.contentsId(windowName))
    if (open) {
      open.focus()
      return undefined
    }
    const window = windows.create(windowName, pick(windowConfig, OPTIONS))
    window.loadURL(content).catch(error => log.error('[openNewWindow]', error))
    window.center()
    return window.webContents.id
  }

  // Offered and without effect: earlier versions of the interface call them.
  macosTest() {}
  replaceMainWindow() {}
  addSonWindow() {}
  getCurrentWindow() {}
}

/**
 * The window whose button was clicked: as a rule the one with the focus. Right after the start no window has the focus,
 * and a page that saves before it closes may have lost it to another program.
 */
function clickedWindow({ sender }: IpcMainInvokeEvent): BrowserWindow {
  return BrowserWindow.getFocusedWindow() ?? windows.find(sender.id)!
}

function closeSubWindow(window: BrowserWindow) {
  const { id } = window.webContents
  window.destroy()
  send('subWindow', { type: 'close', params: { id } })
}
