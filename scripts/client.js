import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { electronFlags } from './electron-flags.js'
import { electronBinary, stopFetching } from './electron.js'
import { chromium } from './system.js'

/** An Electron that can't run on this machine ends within this time. */
const FIRST_SECONDS = 10_000
/** How long the client may take to end before it gets a signal from here: Ctrl+C in a terminal has reached it already, and a second signal would end Electron at once. */
const TIME_TO_END = 1_000

/** The process of the client, while it runs. */
let client
let stoppedAt = 0

/** One Ctrl+C may arrive twice: from the terminal, and passed on by npm. */
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop)

function stop() {
  if (stoppedAt) {
    // The user asks once more, after the client had time to end: it hangs.
    if (Date.now() - stoppedAt > TIME_TO_END) client?.kill('SIGKILL')
    return
  }
  stoppedAt = Date.now()
  stopFetching()
  if (!client) process.exit()
  setTimeout(() => client?.kill(), TIME_TO_END)
}

/**
 * Opens the client in Electron where its binary is there and runs, else on the system's Chromium. Answers when the user
 * has quit it, or false at once where neither is to be had.
 */
export async function openClient(argv = [], env = {}) {
  if (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY) return false
  const electron = await electronBinary()
  if (electron) {
    const started = Date.now()
    const fault = await run(electron, ['.', ...argv, ...electronFlags()], env)
    if (!fault) return true
    if (process.platform !== 'linux' || Date.now() - started > FIRST_SECONDS) fail(fault)
    console.log(`[start] Electron doesn't run here: ${fault}`)
  }
  if (process.platform !== 'linux' || !hasChromium()) return false
  console.log('[start] The client opens on the system\'s Chromium.')
  const fault = await run(process.execPath, ['--import', './dist/shell/register.js', 'dist/host/main.js', '.', ...argv], env)
  if (fault) fail(fault)
  return true
}

/** Answers when the program has ended, with the reason, unless its user has ended it. */
async function run(program, argv, env) {
  client = spawn(program, argv, { stdio: 'inherit', env: { ...process.env, ...env } })
  const fault = await once(client, 'exit').then(([code, signal]) => signal ?? (code && `code ${code}`), error => error.message)
  client = undefined
  return stoppedAt ? undefined : fault
}

function fail(fault) {
  console.error(`[start] The client has ended by itself: ${fault}`)
  process.exit(1)
}

function hasChromium() {
  try {
    return Boolean(chromium())
  } catch {
    return false
  }
}
