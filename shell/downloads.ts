import { EventEmitter } from 'node:events'
import { basename } from 'node:path'
import { unescape } from 'node:querystring'
import type { Session as Target } from './browser/cdp'
import type { Chromium } from './browser/chromium'
import { until } from './browser/until'
import type { Frame } from './frame'
import type { Session } from './session'

const POLL = 500

/** After so many polls without a new byte, a download is given up: now and then the browser misses that its own try to go on has failed, and would wait for ever. */
const SILENT_POLLS = 120

/** So many letters of an address are compared: of one that holds a whole file ("data:…") the browser soon keeps little more. */
const ADDRESS_KEPT = 8000

/** What the browser tells of a download. */
interface Progress {
  id: number
  url: string
  finalUrl: string
  filename: string
  mime: string
  bytesReceived: number
  totalBytes: number
  startTime: string
  state: 'in_progress' | 'interrupted' | 'complete'
  paused: boolean
  canResume: boolean
  error?: string
  /** Set only where the host itself has asked for the file. */
  byExtensionId?: string
}

/** The page that wants a file, and whether its user has just clicked there. */
interface Asker {
  origin: string
  touched: boolean
}

/** Who has asked for a file, by its address, until the browser lists the download. */
const askers = new Map<string, Promise<Asker>>()

/** Remembers which page asks for a file. A frame without a page was made for the file alone, so the page around it counts. */
export function rememberAsker(url: string, frame: Frame): void {
  const page = frame.url ? frame : frame.parent ?? frame
  const { origin } = page
  const touched = page.executeJavaScript('navigator.userActivation.isActive').catch(() => false)
  askers.set(url.slice(0, ADDRESS_KEPT), touched.then(touched => ({ origin, touched: touched === true })))
}

async function askerOf({ byExtensionId, finalUrl }: Progress): Promise<Asker> {
  if (byExtensionId) return { origin: '', touched: false }
  const address = finalUrl.slice(0, ADDRESS_KEPT)
  const asker = askers.get(address)
  askers.delete(address)
  return await asker ?? { origin: 'null', touched: false }
}

/** A download as the host sees it: asked from the browser twice a second while it runs. */
class DownloadItem extends EventEmitter {
  private ended = false
  private reported = ''
  private silentPolls = 0
  private proposed = ''

  /** `name` is what the browser would call the file, before the host has a say. */
  constructor(private progress: Progress, private readonly name: string, private readonly asker: Asker, private readonly chromium: Chromium) {
    super()
  }

  getURL = () => this.progress.url
  getURLChain = () => [this.progress.url, this.progress.finalUrl]
  getFilename = () => this.name
  getMimeType = () => this.progress.mime
  getSavePath = () => this.progress.filename
  getReceivedBytes = () => this.progress.bytesReceived
  getTotalBytes = () => Math.max(0, this.progress.totalBytes)
  getStartTime = () => Date.parse(this.progress.startTime) / 1000
  isPaused = () => this.progress.paused
  canResume = () => this.progress.canResume
  getInitiatorOrigin = () => this.asker.origin
  hasUserGesture = () => this.asker.touched
  getState = () => {
    const { state, error } = this.progress
    if (state === 'complete') return 'completed'
    if (state === 'in_progress') return 'progressing'
    return error?.startsWith('USER_') ? 'cancelled' : 'interrupted'
  }

  /** The browser doesn't tell the headers. But where a file is named otherwise than its address, the name came from them. */
  getContentDisposition = () => isFromAddress(this.name, this.progress.finalUrl) ? '' : `attachment; filename="${this.name}"`

  /** No save dialog is shown here: the name that it would propose is taken. */
  setSaveDialogOptions = ({ defaultPath = '' }) => { this.proposed = basename(defaultPath) }

  pause = () => this.order('pause')
  resume = () => this.order('resume')
  cancel = () => this.order('cancel')

  refuse = () => {
    this.chromium.extension.evaluate(`chrome.downloads.cancel(${this.progress.id})`).catch(() => undefined)
  }

  /** The download begins once it has a name. Where there is a file of that name, the new one gets a number. */
  async follow() {
    const { id } = this.progress
    const name = this.proposed ? JSON.stringify({ filename: this.proposed, conflictAction: 'uniquify' }) : undefined
    await this.chromium.extension.evaluate(`nameDownload(${id}, ${name})`)
    while (await this.refresh()) await new Promise(resolve => setTimeout(resolve, POLL))
  }

  /** Reports what has changed; answers whether more is to come. */
  private async refresh(): Promise<boolean> {
    const [now] = await this.chromium.extension.evaluate<Progress[]>(`chrome.downloads.search({ id: ${this.progress.id} })`)
    if (!now || this.ended) return false
    this.progress = now
    const state = this.getState()
    // Such an error, as from a full disk, ends the download: to go on, the browser would ask for another folder in a dialog that nobody sees.
    const final = !now.canResume || now.error?.startsWith('FILE_') === true
    this.ended = state === 'completed' || state === 'cancelled' || (state === 'interrupted' && final)
    const report = [state, now.paused, now.bytesReceived].join()
    if (this.ended) this.emit('done', {}, state)
    else if (report !== this.reported) this.emit('updated', {}, state)
    this.silentPolls = report === this.reported && state === 'progressing' && !now.paused ? this.silentPolls + 1 : 0
    if (this.silentPolls === SILENT_POLLS) this.cancel()
    this.reported = report
    return !this.ended
  }

  private async order(method: 'pause' | 'resume' | 'cancel') {
    try {
      const page = method === 'resume' ? await touchedPage(this.chromium) : this.chromium.extension
      await page.evaluate(`chrome.downloads.${method}(${this.progress.id})`, { userGesture: true })
      await this.refresh()
    } catch {
      // The next report shows that the order has failed.
    }
  }
}

/** What two names of the same file have in common: the browser may have added a suffix, or replaced a sign that no name may hold. */
const letters = (name: string) => name.replace(/\.[^.]*$/, '').replace(/[^\p{L}\p{N}]/gu, '')

function isFromAddress(name: string, address: string): boolean {
  const last = unescape(new URL(address).pathname.split('/').at(-1)!)
  return letters(name) === letters(last) || (!last && /^(download|下载)(\.|$)/.test(name))
}

let touched: Promise<Target> | undefined

/** After a few tries the browser resumes a broken download only at a user's click. This is a page to feign that click in. */
function touchedPage({ connection, extension }: Chromium): Promise<Target> {
  async function open() {
    const url = await extension.evaluate<string>('chrome.runtime.getURL("manifest.json")')
    const { targetId } = await connection.browser.send('Target.createTarget', { url, hidden: true })
    const { sessionId } = await connection.browser.send('Target.attachToTarget', { targetId, flatten: true })
    const page = connection.session(sessionId)
    await until(() => page.evaluate<boolean>('!!globalThis.chrome?.downloads'))
    return page
  }
  touched ??= open()
  return touched
}

export async function followDownloads(chromium: Chromium, session: Session): Promise<void> {
  const { extension } = chromium
  extension.on('Runtime.bindingCalled', async ({ name, payload }) => {
    if (name !== 'downloadStarted') return
    const { id, filename } = JSON.parse(payload) as Pick<Progress, 'id' | 'filename'>
    const [progress] = await extension.evaluate<Progress[]>(`chrome.downloads.search({ id: ${id} })`)
    if (!progress) return
    const item = new DownloadItem(progress, filename, await askerOf(progress), chromium)
    session.emit('will-download', { preventDefault: item.refuse }, item)
    item.follow().catch((error: Error) => console.error('[shell] download', error))
  })
  await extension.send('Runtime.addBinding', { name: 'downloadStarted' })
}
