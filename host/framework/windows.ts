import { BrowserWindow, shell, type BrowserWindowConstructorOptions, type WebFrameMain } from 'electron'
import { config } from './config'
import { openEditMenu } from './edit-menu'
import { logFaults } from './page-faults'
import { isStartPage, startPage, withoutQuery } from './start-page'

const names = new Map<string, number>()

let main: BrowserWindow | undefined

/** Windows by name. When a window closes, its name is free again. */
export const windows = {
  create(name: string, options: BrowserWindowConstructorOptions): BrowserWindow {
    const webPreferences = { ...config.get('windowsOption.webPreferences'), additionalArguments: [`--start-page=${withoutQuery(startPage)}`] }
    const window = new BrowserWindow({ ...options, webPreferences })
    const { webContents } = window
    const contentsId = webContents.id
    names.set(name, contentsId)
    window.once('closed', () => names.get(name) === contentsId && names.delete(name))
    webContents.setWindowOpenHandler(({ url }) => {
      if (window.isFocused()) openSometimes(url)
      return { action: 'deny' }
    })
    webContents.on('will-navigate', details => leadsAway(details) && details.preventDefault())
    // A framed site that asks whether to leave it would silently keep the program from ending.
    webContents.on('will-prevent-unload', event => event.preventDefault())
    webContents.on('context-menu', (_event, clicked) => openEditMenu(window, clicked))
    logFaults(webContents)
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

  /** Shows the main window with the interface in it, also where another page has taken its place. */
  showMain(): void {
    const { main } = this
    const shown = main.webContents.getURL()
    if (shown && !isStartPage(shown)) void main.loadURL(startPage)
    // A minimised window that is shown without being restored loses its maximised state. It may be hidden in the tray, too.
    if (main.isMinimized()) main.restore()
    main.show()
    main.focus()
  },
}

/** Whether the window is led to another page by anybody but its own page: a framed site may try that at a click. */
function leadsAway({ initiator }: { initiator?: WebFrameMain | null }): boolean {
  return !initiator || !!initiator.parent
}

/** Only web addresses leave for the system's browser: any other scheme could start a program. */
export function openInBrowser(url: string): void {
  if (/^https?:\/\//i.test(url)) void shell.openExternal(url)
}

let lastOpened = 0

/** At most one page a second: framed sites can open pages, too, and could bury the user in them. */
function openSometimes(url: string) {
  if (Date.now() - lastOpened < 1000) return
  lastOpened = Date.now()
  openInBrowser(url)
}
