import { app } from 'electron'
import { send } from './events'
import { windows } from './windows'

/** How long the page may take to answer whether the client may end. Its automatic saving takes less. */
const PATIENCE = 4000

let waiting: NodeJS.Timeout | undefined
let decided = false

/** Where the user ends the client outside of its page, as in the tray, the page is asked first: it may hold unsaved work. */
export function askToExit(): void {
  // A page that hangs, or isn't the interface, keeps nobody in the client.
  waiting ??= setTimeout(endClient, PATIENCE)
  send('app.exit', undefined)
}

/** The page's answer: the client may end, or the page has something to ask its user first. */
export function answerExit(mayGo: boolean): void {
  clearTimeout(waiting)
  waiting = undefined
  if (mayGo) endClient()
  else windows.showMain()
}

/** Ends the client without asking the page: it has agreed, or can't answer. */
export function endClient(): void {
  decided = true
  app.quit()
}

/** On macOS, the Dock and a shutdown end a program without a word to its page. Answers whether the quit has to wait, since the page is asked first. */
export function asksBeforeQuit(): boolean {
  if (process.platform !== 'darwin' || decided || windows.contentsId('main') === undefined) return false
  askToExit()
  return true
}
