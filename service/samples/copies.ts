import dayjs from 'dayjs'
import { copyFileSync, existsSync, linkSync, mkdirSync, readdirSync, renameSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { startServer } from '../server'

/**
 * Puts sample data into a test's folder. The first test of a run makes it, in a folder that all share, and the first one after
 * midnight makes it anew, since what it has for today is over then. Stored files never change, so they are linked.
 */
export async function copySamples(shared: string, folder: string): Promise<void> {
  const ready = join(shared, dayjs().format('YYYY-MM-DD'))
  const making = `${ready}-making`
  if (!existsSync(ready)) {
    if (isFirst(making)) {
      await (await startServer({ folder: making, port: 0 })).close()
      renameSync(making, ready)
    }
    while (!existsSync(ready)) await wait(20)
  }
  mkdirSync(join(folder, 'files'), { recursive: true })
  copyFileSync(join(ready, 'records.db'), join(folder, 'records.db'))
  for (const file of readdirSync(join(ready, 'files'))) if (/^\d+$/.test(file)) linkSync(join(ready, 'files', file), join(folder, 'files', file))
}

function isFirst(folder: string): boolean {
  try {
    mkdirSync(folder)
    return true
  } catch {
    return false
  }
}
