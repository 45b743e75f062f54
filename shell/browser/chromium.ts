import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, renameSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import type { Readable, Writable } from 'node:stream'
import { Connection, type Session } from './cdp'
import { until } from './until'
import { X11 } from './x11'

/**
 * The sites that the browser calls by itself in the background. `^NOTFOUND` ends these calls within the browser: a
 * closed network would refuse each of them.
 */
const silenced = ['*.google.com', '*.googleapis.com', '*.gvt1.com'].map(host => `MAP ${host} ^NOTFOUND`)

const flags = [
  '--remote-debugging-pipe',
  '--no-startup-window',
  '--enable-unsafe-extension-debugging',
  '--allow-file-access-from-files',
  '--disable-blink-features=AutomationControlled',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--no-first-run',
  '--no-default-browser-check',
  '--ozone-platform=x11',
]

const preferences = (downloads: string) => ({
  download: { default_directory: downloads, prompt_for_download: false },
  // Otherwise a page's second download waits until its user has allowed it.
  profile: { default_content_setting_values: { automatic_downloads: 1 } },
  intl: { accept_languages: 'zh-CN,zh' },
  // The browser would offer to translate the page, in a box that covers the window's buttons.
  translate: { enabled: false },
})

/** What only an extension may do: windows without tabs, paused downloads, the displays' work areas. */
const manifest = {
  manifest_version: 3,
  name: 'desktop',
  version: '1.0',
  background: { service_worker: 'worker.js' },
  permissions: ['downloads', 'downloads.ui', 'system.display'],
}

const worker = `
chrome.downloads.setUiOptions({ enabled: false })
const asked = new Map(), names = new Map()
chrome.downloads.onDeterminingFilename.addListener(({ id, filename }, answer) => {
  // A download that broke off right at its start asks for its name again when it goes on.
  if (names.has(id) || !globalThis.downloadStarted) return answer(names.get(id))
  asked.set(id, answer)
  downloadStarted(JSON.stringify({ id, filename }))
  return true
})
globalThis.nameDownload = (id, name) => {
  names.set(id, name)
  asked.get(id)(name)
}
`

/** The browser keeps the worker that it first found in a folder, so a changed one needs another folder. */
const extensionFolder = `desktop-${createHash('sha256').update(worker).digest('hex').slice(0, 16)}`

export interface Chromium {
  connection: Connection
  /** Runs scripts with the extension's rights. */
  extension: Session
  /** Absent without an X11 display or its window manager; windows then keep the system's frame. */
  x11: X11 | undefined
}

export async function startChromium(folder: string, downloads: string, onEnd: () => void): Promise<Chromium> {
  prepareProfile(folder, downloads)
  const hosts = process.env.SHELL_HOSTS ? [process.env.SHELL_HOSTS] : []
  const browser = spawn(program(), [
    ...flags,
    `--host-resolver-rules=${[...hosts, ...silenced].join(', ')}`,
    `--user-data-dir=${folder}`,
    // As root the browser refuses to start with its sandbox; everybody else keeps it.
    ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
    ...(process.env.SHELL_FLAGS?.split(' ') ?? []),
  ], { stdio: ['ignore', 'ignore', process.env.SHELL_VERBOSE ? 'inherit' : 'ignore', 'pipe', 'pipe'] })
  browser.once('exit', onEnd)
  browser.once('error', onEnd)

  const connection = new Connection(browser.stdio[3] as Writable, browser.stdio[4] as Readable)
  const [extension, x11] = await Promise.all([loadExtension(connection, join(folder, extensionFolder)), X11.connect().catch(() => undefined)])
  return { connection, extension, x11 }
}

function program(): string {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
  const found = process.env.CHROMIUM ?? names.flatMap(name => folders.map(folder => join(folder, name))).find(existsSync)
  if (!found) throw new Error('No Chromium was found. Install it, or name its path in CHROMIUM.')
  return found
}

function prepareProfile(folder: string, downloads: string) {
  const first = join(folder, 'Default')
  if (!existsSync(join(first, 'Preferences'))) {
    mkdirSync(first, { recursive: true })
    // Written under another name first: a full disk would leave half a file, which no later start mends.
    writeFileSync(join(first, 'Preferences.new'), JSON.stringify(preferences(downloads)))
    renameSync(join(first, 'Preferences.new'), join(first, 'Preferences'))
  }
  mkdirSync(join(folder, extensionFolder), { recursive: true })
  writeFileSync(join(folder, extensionFolder, 'manifest.json'), JSON.stringify(manifest))
  writeFileSync(join(folder, extensionFolder, 'worker.js'), worker)
}

async function loadExtension(connection: Connection, path: string): Promise<Session> {
  const { browser } = connection
  const found = new Promise<string>((resolve) => {
    browser.on('Target.targetCreated', ({ targetInfo }) => {
      if (targetInfo.type === 'service_worker' && targetInfo.url.endsWith('/worker.js')) resolve(targetInfo.targetId)
    })
  })
  await browser.send('Target.setDiscoverTargets', { discover: true })
  await browser.send('Extensions.loadUnpacked', { path })
  const { sessionId } = await browser.send('Target.attachToTarget', { targetId: await found, flatten: true })
  const extension = connection.session(sessionId)
  // A script that is sent to the extension before its context exists is never answered.
  const context = extension.once('Runtime.executionContextCreated')
  await extension.send('Runtime.enable')
  await context
  // The extension gets its rights only a moment after its context exists.
  await until(() => extension.evaluate<boolean>('!!globalThis.chrome?.windows'))
  return extension
}
