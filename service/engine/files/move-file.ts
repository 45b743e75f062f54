import { renameSync } from 'node:fs'

/** How often to try to move a file that another program holds, and how many milliseconds to wait between. */
const TRIES = 20
const BETWEEN_TRIES = 50

/** Virus scanners hold a file for a moment after it was written, and Windows then refuses to move it. */
export function moveFile(from: string, to: string): void {
  for (let tries = 1; ; tries++) {
    try {
      return renameSync(from, to)
    } catch (error) {
      if (tries === TRIES || !/^(EPERM|EACCES|EBUSY)$/.test((error as NodeJS.ErrnoException).code ?? '')) throw error
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, BETWEEN_TRIES)
    }
  }
}
