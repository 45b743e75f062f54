import { spawn, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, readFileSync } from 'node:fs'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium, type Browser, type Page } from 'playwright-core'
import type { Settings } from '@/service/engine/settings'
import { copySamples } from '@/service/samples/copies'
import { startServer, type Running } from '@/service/server'

/** The gateway's address that is built into the host. The desktop's browser leads it to the test's own service. */
const GATEWAY = '127.0.0.1:8170'

const startPage = '/public/dist/index.html'

/** The stand-in shell has no place for a tray icon: its entries are clicked by message. */
const trayByMessage = `data:text/javascript,${encodeURIComponent(`
  import { Tray } from 'electron'
  Tray.prototype.setContextMenu = ({ items }) => process.on('message', label => items.find(item => item.label === label).click())
`)}`

export interface Desktop {
  home: string
  server: Running
  host: ChildProcess
  /** When the host was started. */
  started: number
  browser: Browser
  /** The interface in the main window. */
  page: Page
  /** Starts the host once more, as a user would by its icon. */
  startAgain: (...argv: string[]) => Promise<void>
  /** Ends the client and starts it anew, with what it has kept. */
  restart: () => Promise<void>
  /** Acts while the test's driver is disconnected. The driver stops each new window at its start: if the client closes one then, the page that has opened it hangs. */
  alone: (act: () => Promise<void>) => Promise<void>
  /** Runs a command on the client's display, to see and use the windows from outside, as their user does. */
  x: (command: string) => Promise<string>
  close: () => Promise<void>
}

/** The whole client: service, host and window on a display of its own. */
export async function openDesktop({ settings, argv = [] }: { settings?: Partial<Settings>, argv?: string[] } = {}): Promise<Desktop> {
  const home = await mkdtemp(join(tmpdir(), 'vuru-desktop-'))
  if (process.env.SAMPLES) await copySamples(process.env.SAMPLES, join(home, 'service'))
  const server = await startServer({ folder: join(home, 'service'), port: 0, settings })
  const { display, stop } = await openDisplay()
  const env = {
    ...process.env,
    HOME: home,
    XDG_CONFIG_HOME: join(home, '.config'),
    DISPLAY: display,
    SHELL_HOSTS: `MAP ${GATEWAY} ${new URL(server.address).host}`,
    SHELL_FLAGS: '--remote-debugging-port=0',
  }
  const start = (...argv: string[]) =>
    spawn(process.execPath, ['--import', './dist/shell/register.js', '--import', trayByMessage, 'dist/host/main.js', '.', ...argv], { env, stdio: ['ignore', 'ignore', 'inherit', 'ipc'] })

  let host: ChildProcess
  let address: string
  let browser: Browser | undefined

  /** The host with its window, and the page in it. */
  async function open() {
    const portFile = join(home, '.config', 'luhe-vuru', 'chromium', 'DevToolsActivePort')
    const port = () => existsSync(portFile) ? /^(\d+)\n./.exec(readFileSync(portFile, 'utf8'))?.[1] : undefined
    await rm(portFile, { force: true })
    const started = Date.now()
    host = start(...argv)
    await until(() => port() !== undefined)
    address = `http://127.0.0.1:${port()}`
    // A driver that connects while the window is still being made misses its page.
    await until(async () => (await (await fetch(`${address}/json/list`)).text()).includes(startPage))
    return { host, started, ...await joinClient() }
  }

  async function joinClient() {
    // The driver's defaults would take the downloads away from the host.
    browser = await chromium.connectOverCDP(address, { noDefaults: true })
    const page = browser.contexts().flatMap(context => context.pages()).find(each => each.url().includes(startPage))!
    // Without a listener, the driver would itself answer the question before a close, which the host may want to refuse.
    page.on('dialog', () => undefined)
    return { browser, page }
  }

  async function end() {
    await browser?.close()
    host.kill('SIGTERM')
    if (host.exitCode === null && host.signalCode === null) await once(host, 'exit')
  }

  async function close() {
    await end()
    await server.close()
    stop()
    await rm(home, { recursive: true, force: true, maxRetries: 5 })
  }

  const opened = await open().catch(async (error) => {
    await close()
    throw error
  })
  const desktop: Desktop = {
    home, server, ...opened, close,
    startAgain: async (...argv) => void await once(start(...argv), 'exit'),
    restart: async () => {
      await end()
      Object.assign(desktop, await open())
    },
    alone: async (act) => {
      await browser?.close()
      await act()
      Object.assign(desktop, await joinClient())
    },
    x: command => run(command, env),
  }
  return desktop
}

/** A display with a window manager, which decides how windows may be moved and sized. */
async function openDisplay() {
  const server = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1920x1080x24', '-nolisten', 'tcp', '-noreset'], { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] })
  const [number] = await once(server.stdio[3]!, 'data') as [Buffer]
  const display = `:${number.toString().trim()}`
  const env = { ...process.env, DISPLAY: display }
  const manager = spawn('openbox', { env, stdio: 'ignore' })
  // A window that came before its manager would keep the size and the place it has.
  await until(async () => /^\d/.test(await run('xdotool get_num_desktops 2>&1', env)))
  return {
    display,
    stop: () => {
      manager.kill()
      server.kill()
    },
  }
}

async function run(command: string, env: NodeJS.ProcessEnv): Promise<string> {
  const child = spawn('sh', ['-c', command], { env, stdio: ['ignore', 'pipe', 'inherit'] })
  let output = ''
  child.stdout.on('data', data => output += data)
  await once(child, 'close')
  return output.trim()
}

export async function until(test: () => boolean | Promise<boolean>, time = 30_000): Promise<void> {
  const end = Date.now() + time
  while (!await test()) {
    if (Date.now() > end) throw new Error(`not within ${time} ms: ${test}`)
    await new Promise(resolve => setTimeout(resolve, 50))
  }
}
