import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from './system.js'

const ELECTRON = 'node_modules/electron'
/** Elsewhere nothing takes over from Electron: fetching it may take as long as it needs, and is tried at each start. */
const hasStandIn = process.platform === 'linux'
/** Long enough for a slow line, short enough for a closed one. */
const FETCH_TIME = 60_000

/**
 * Opens the client in Electron where its binary is there, else on the system's Chromium. Answers when the user has
 * quit it, or false at once where neither is to be had.
 */
export async function openClient(argv = [], env = {}) {
  const options = { stdio: 'inherit', env: { ...process.env, ...env } }
  if (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY) return false
  const electron = electronBinary()
  if (!electron && !(hasStandIn && hasChromium())) return false
  const client = electron
    // As root it refuses to start with its sandbox.
    ? spawn(electron, ['.', ...argv, ...process.getuid?.() === 0 ? ['--no-sandbox'] : []], options)
    : spawn(process.execPath, ['--import', './dist/shell/register.js', 'dist/host/main.js', '.', ...argv], options)
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => client.kill(signal))
  const [code] = await once(client, 'exit')
  if (code) process.exit(code)
  return true
}

/** The binary is no part of the package. A failed attempt to fetch it is remembered for this version, one that took too long is not. */
function electronBinary() {
  const { version } = JSON.parse(readFileSync(join(ELECTRON, 'package.json'), 'utf8'))
  const missing = join('.data', `no-electron-${version}`)
  const path = () => existsSync(join(ELECTRON, 'path.txt')) ? join(ELECTRON, 'dist', readFileSync(join(ELECTRON, 'path.txt'), 'utf8')) : ''
  if (!existsSync(path()) && !existsSync(missing)) {
    console.log('[start] fetching Electron, once')
    const { signal } = spawnSync(process.execPath, [join(ELECTRON, 'install.js')], hasStandIn ? { stdio: 'ignore', timeout: FETCH_TIME } : { stdio: 'inherit' })
    if (hasStandIn && !existsSync(path()) && !signal) {
      mkdirSync('.data', { recursive: true })
      writeFileSync(missing, 'Delete this file to try again.\n')
    }
  }
  return existsSync(path()) ? path() : undefined
}

function hasChromium() {
  try {
    return Boolean(chromium())
  } catch {
    return false
  }
}
