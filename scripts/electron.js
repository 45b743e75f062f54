import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const FOLDER = 'node_modules/electron'
const { version } = JSON.parse(readFileSync(join(FOLDER, 'package.json'), 'utf8'))

/** On Linux the system's Chromium can take Electron's place. Elsewhere, fetching Electron may take as long as it needs. */
const hasStandIn = process.platform === 'linux'
/** How long a start waits for Electron: enough for most connections, and bearable where there is none. */
const FETCH_TIME = 60_000
/** This file is written once a start has waited in vain for Electron, and keeps later starts from waiting. */
const mark = join('.data', `no-electron-${version}`)

/** The fetching that a start waits for. */
let awaited

/**
 * The path of Electron's binary, which is no part of its package. Where it is missing it is fetched: the first start
 * waits for that, but not for ever. The fetching then goes on in the background, and a later start has the binary.
 */
export async function electronBinary() {
  if (binary()) {
    rmSync(mark, { force: true })
    return binary()
  }
  const isAwaited = !hasStandIn || !existsSync(mark)
  console.log(`[start] fetching Electron${isAwaited ? ', once' : ' in the background'}`)
  // Detached, since Ctrl+C ends all that belongs to the terminal.
  const fetching = hasStandIn
    ? spawn(process.execPath, ['scripts/fetch-electron.js'], { stdio: 'ignore', detached: true })
    : spawn(process.execPath, [join(FOLDER, 'install.js')], { stdio: 'inherit' })
  if (!isAwaited) return undefined

  awaited = fetching
  const end = once(fetching, 'exit').then(() => true)
  const hasEnded = await (hasStandIn ? Promise.race([end, new Promise(resolve => setTimeout(resolve, FETCH_TIME))]) : end)
  awaited = undefined
  if (binary() || !hasStandIn) return binary()
  mkdirSync('.data', { recursive: true })
  writeFileSync(mark, 'Delete this file, and the next start waits for Electron once more.\n')
  console.log(hasEnded ? '[start] Electron can\'t be fetched.' : '[start] Fetching Electron takes long. It goes on in the background.')
  return undefined
}

/** Ends the fetching only if a start is still waiting for it. In the background it goes on, even after the client has ended. */
export const stopFetching = () => awaited?.kill()

/** Electron's path, or undefined while it is incomplete: the file that names the path is written last. */
function binary() {
  const path = join(FOLDER, 'path.txt')
  const found = existsSync(path) && join(FOLDER, 'dist', readFileSync(path, 'utf8'))
  return found && existsSync(found) ? found : undefined
}
