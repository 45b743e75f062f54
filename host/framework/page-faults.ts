import type { WebContents } from 'electron'
import { log } from './logger'
import { isInterface } from './start-page'

const LONGEST = 2000

/**
 * Writes the interface's warnings and errors to the log. They come as words, never with an object's fields, which may
 * hold what the user has typed or the token; what stands behind "?" in an address may, too.
 */
export function logFaults(contents: Pick<WebContents, 'on'>): void {
  let last = ''
  contents.on('console-message', ({ level, message, frame }) => {
    if (level !== 'warning' && level !== 'error' || !isInterface(frame)) return
    const words = message.slice(0, LONGEST).replace(/(\/[^\s?]*)\?\S*/g, '$1')
    if (`${level} ${words}` === last) return
    last = `${level} ${words}`
    log[level === 'error' ? 'error' : 'warn']('[interface] %s', words)
  })
}
