import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const FOLDER = 'node_modules/electron'
const { version } = JSON.parse(readFileSync(join(FOLDER, 'package.json'), 'utf8'))

/** Elsewhere nothing takes over from Electron: fetching it may take as long as it needs. */
const hasStandIn = process.platform === 'linux'
/** Long enough for most lines, short enough for a closed one. */
const FETCH_TIME = 60_000
/** Written once a start has waited in vain: until Electron is there, the later ones don't wait. */
const mark = join('.data', `no-electron-${version}`)

/** The fetching that a start waits for. */
let awaited

/**
 * The path of Electron's binary, which is no part of its package. Where it is missing it is fetched: the first start
 * waits for that, but not for ever. It goes on in the background, and a later start has it.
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

/** Whoever gives up waiting for Electron wants none. What goes on in the background outlives the client. */
export const stopFetching = () => awaited?.kill()

/** The file with its path is written last. */
function binary() {
  const path = join(FOLDER, 'path.txt')
  const found = existsSync(path) && join(FOLDER, 'dist', readFileSync(path, 'utf8'))
  return found && existsSync(found) ? found : undefined
}
