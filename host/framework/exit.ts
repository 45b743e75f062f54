import { app } from 'electron'
import { send } from './events'
import { windows } from './windows'

/** Longer than the page takes to save what it saves by itself. */
const PATIENCE = 4000

let waiting: NodeJS.Timeout | undefined
let decided = false

/** For a user who ends the client out of the page's sight: the page may hold what isn't saved yet. */
export function askToExit(): void {
  // A page that hangs, or isn't the interface, keeps nobody in the client.
  waiting ??= setTimeout(endClient, PATIENCE)
  send('app.exit', undefined)
}

/** The page lets the client end, or has something to ask its user first. */
export function answerExit(mayGo: boolean): void {
  clearTimeout(waiting)
  waiting = undefined
  if (mayGo) endClient()
  else windows.showMain()
}

/** Asks nobody: the page has agreed, or can't be asked. */
export function endClient(): void {
  decided = true
  app.quit()
}

/** The Dock of macOS and its shutdown end a program without a word to its page: whether that is asked first. */
export function asksBeforeQuit(): boolean {
  if (process.platform !== 'darwin' || decided || windows.contentsId('main') === undefined) return false
  askToExit()
  return true
}
