import type { WebContents } from 'electron'
import { log } from './logger'
import { isInterface } from './start-page'

const LONGEST = 2000
/** A fault in a loop would fill the disk, and its further lines say nothing new. */
const MOST_A_MINUTE = 50

/**
 * Writes the interface's warnings and errors to the log, without the fields of objects and without what stands behind
 * "?" in an address: both may hold what the user has typed, or the token.
 */
export function logFaults(contents: Pick<WebContents, 'on'>): void {
  let last = ''
  let minute = 0
  let written = 0
  contents.on('console-message', ({ level, message, frame }) => {
    if (level !== 'warning' && level !== 'error' || !isInterface(frame)) return
    const words = message.slice(0, LONGEST).replace(/\?\S+/g, '')
    if (`${level} ${words}` === last) return
    last = `${level} ${words}`
    const now = Math.floor(Date.now() / 60_000)
    if (now !== minute) [minute, written] = [now, 0]
    if (++written > MOST_A_MINUTE) return
    log[level === 'error' ? 'error' : 'warn']('[interface] %s', words)
  })
}
