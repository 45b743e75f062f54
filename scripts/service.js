import { spawn } from 'node:child_process'
import { setTimeout as wait } from 'node:timers/promises'

const SERVICE = 'http://127.0.0.1:8170'
/** The local service's answer to a path that it doesn't know, by which it is recognised. */
const UNKNOWN_PATH = 26000

const ANSWER_TIME = 10_000
/** After this time the user is told that the data is still loading: silence would look like hanging. */
const QUIET_TIME = 3_000
const LOADING_TIME = 300_000
const BETWEEN_LOOKS = 2_000

/** The local service's process, where it was started here. */
let service

/** Whether the local service is running. Throws where another program has its port. */
export async function isServing(address = SERVICE) {
  try {
    const reply = await fetch(address, { signal: AbortSignal.timeout(ANSWER_TIME) })
    if ((await reply.json()).code === UNKNOWN_PATH) return true
  } catch (error) {
    if (error.cause?.code === 'ECONNREFUSED') return false
  }
  throw new Error(`Another program has the address ${address}, or the local service hangs. End it and try again.`)
}

/** Starts the local service, unless it is running already. Answers once it is ready, and from then on starts it again whenever it has ended. */
export async function startService() {
  try {
    if (!await isServing()) await launch()
  } catch (error) {
    console.error(`[start] ${error.message}`)
    process.exit(1)
  }
  void keepServing()
}

/** Ends the local service, which is then started again, as it was built last. */
export const restartService = () => service?.kill()

async function keepServing() {
  for (;;) {
    await wait(BETWEEN_LOOKS)
    try {
      if (!await isServing()) await launch()
    } catch (error) {
      console.error(`[start] ${error.message}`)
    }
  }
}

async function launch() {
  service = spawn(process.execPath, ['dist/service/main.js'], { stdio: 'inherit' })
  const end = () => service.kill()
  process.once('exit', end)
  service.once('exit', () => process.off('exit', end))

  const loading = setTimeout(() => console.log('[start] The local service is loading its data...'), QUIET_TIME)
  const latest = Date.now() + LOADING_TIME
  try {
    while (!await isServing()) {
      if (service.exitCode !== null || service.signalCode) throw new Error('The local service has ended before it was ready.')
      if (Date.now() > latest) throw new Error('The local service has not loaded its data within five minutes.')
      await wait(100)
    }
  } catch (error) {
    end()
    throw error
  } finally {
    clearTimeout(loading)
  }
}
