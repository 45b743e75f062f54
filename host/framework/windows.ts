import { BrowserWindow, shell, type BrowserWindowConstructorOptions } from 'electron'
import { config } from './config'
import { startPage, withoutQuery } from './start-page'

const names = new Map<string, number>()

let main: BrowserWindow | undefined

/** Windows by name. A name goes with its window. */
export const windows = {
  create(name: string, options: BrowserWindowConstructorOptions): BrowserWindow {
    const webPreferences = { ...config.get('windowsOption.webPreferences'), additionalArguments: [`--start-page=${withoutQuery(startPage)}`] }
    const window = new BrowserWindow({ ...options, webPreferences })
    const contentsId = window.webContents.id
    names.set(name, contentsId)
    window.once('closed', () => names.get(name) === contentsId && names.delete(name))
    window.webContents.setWindowOpenHandler(({ url }) => {
      openInBrowser(url)
      return { action: 'deny' }
    })
    // A framed site that asks whether to leave it would silently keep the program from ending.
    window.webContents.on('will-prevent-unload', event => event.preventDefault())
    if (name === 'main') main = window
    return window
  },

  contentsId: (name: string): number | undefined => names.get(name),

  find: (contentsId: number | undefined): BrowserWindow | undefined =>
    BrowserWindow.getAllWindows().find(window => window.webContents.id === contentsId),

  get main(): BrowserWindow {
    if (!main) throw new Error('the main window does not exist yet')
    return main
  },

  /** Showing a minimised window would also take its maximised state away. */
  showMain(): void {
    if (this.main.isMinimized()) this.main.restore()
    else this.main.show()
    this.main.focus()
  },
}

/** Only web addresses leave for the system's browser: any other scheme could start a program. */
export function openInBrowser(url: string): void {
  if (/^https?:\/\//i.test(url)) void shell.openExternal(url)
}
