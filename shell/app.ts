import { spawnSync } from 'node:child_process'
import { EventEmitter } from 'node:events'
import { mkdirSync, readFileSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { homedir, tmpdir } from 'node:os'
import { join } from 'node:path'
import { startChromium, type Chromium } from './browser/chromium'
import { followDownloads } from './downloads'
import { readDisplays } from './screen'
import { defaultSession } from './session'

const root = process.cwd()
const { name, productName, version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8')) as Record<string, string>

const config = process.env.XDG_CONFIG_HOME ?? join(homedir(), '.config')
const folder = (variable: string, english: string) =>
  spawnSync('xdg-user-dir', [variable], { encoding: 'utf8' }).stdout?.trim() || join(homedir(), english)

const paths: Record<string, () => string> = {
  home: () => homedir(),
  temp: () => tmpdir(),
  appData: () => config,
  userData: () => join(config, name),
  desktop: () => folder('DESKTOP', 'Desktop'),
  documents: () => folder('DOCUMENTS', 'Documents'),
  downloads: () => folder('DOWNLOAD', 'Downloads'),
  music: () => folder('MUSIC', 'Music'),
  pictures: () => folder('PICTURES', 'Pictures'),
  videos: () => folder('VIDEOS', 'Videos'),
}

/** An abstract socket vanishes with its process, so that no crash leaves a lock behind. */
const lock = `\0${name}-${process.getuid?.() ?? 0}-${config}`

/** After this time the start has failed: a browser that can't write its profile waits without a word. */
const START_TIME = 40_000

class App extends EventEmitter {
  readonly isPackaged = false
  /** Without effect here: the browser's own user agent doesn't name the program. */
  userAgentFallback = ''
  readonly commandLine = {
    appendSwitch: () => undefined,
    getSwitchValue: (wanted: string) => process.argv.find(each => each.startsWith(`--${wanted}=`))?.slice(wanted.length + 3) ?? '',
  }

  private locked: Promise<boolean> | undefined
  private quitting = false
  private started: Promise<Chromium> | undefined

  /** The browser behind everything; it starts when the application first waits for it. */
  get chromium(): Promise<Chromium> {
    this.started ??= this.start()
    return this.started
  }

  private async start(): Promise<Chromium> {
    if (!await (this.locked ?? true)) return new Promise(() => undefined)
    const profile = join(this.getPath('userData'), 'chromium')
    const downloads = this.getPath('downloads')
    const late = setTimeout(() => this.fail(`Chromium opens no window. Is there room on the disk for ${profile}?`), START_TIME)
    let open = false
    this.once('browser-window-created', () => {
      clearTimeout(late)
      open = true
    })
    try {
      mkdirSync(downloads, { recursive: true })
      const chromium = await startChromium(profile, downloads, () => open ? this.exit() : this.fail('Chromium has ended before it had a window.'))
      await Promise.all([readDisplays(chromium.extension), followDownloads(chromium, defaultSession)])
      return chromium
    } catch (error) {
      return this.fail((error as Error).message)
    }
  }

  private fail(reason: string): never {
    console.error(`[shell] ${reason}`)
    return this.exit(1)
  }

  getAppPath = () => root
  getName = () => productName
  getVersion = () => version
  getPath = (wanted: string) => (paths[wanted] ?? (() => { throw new Error(`Failed to get '${wanted}' path`) }))()
  disableHardwareAcceleration = () => undefined
  whenReady = () => this.chromium.then(() => undefined)

  /**
   * Whether this is the program's only start. Electron knows that at once. Here it takes a moment, so the answer is
   * always yes, and a second start ends itself before it shows anything.
   */
  requestSingleInstanceLock(): boolean {
    const server = createServer(socket => socket.on('data', async (data) => {
      await this.whenReady()
      this.emit('second-instance', {}, ...JSON.parse(data.toString()) as [string[], string])
    }))
    this.locked = new Promise((resolve) => {
      server.once('error', () => {
        const first = connect(lock, () => first.end(JSON.stringify([process.argv, process.cwd()]), () => process.exit(0)))
          .on('error', () => process.exit(1))
        resolve(false)
      })
      server.listen(lock, () => resolve(true))
    })
    return true
  }

  quit(): void {
    if (this.quitting) return
    this.quitting = true
    this.emit('before-quit', {})
    this.emit('quit', {}, 0)
    this.exit()
  }

  exit(code = 0): never {
    process.exit(code)
  }
}

export const app = new App()
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => app.quit())
