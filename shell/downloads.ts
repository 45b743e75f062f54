import { EventEmitter } from 'node:events'
import type { Session as Target } from './cdp'
import type { Session } from './session'

const POLL = 500

/** What the browser tells of a download. */
interface Progress {
  id: number
  url: string
  finalUrl: string
  filename: string
  bytesReceived: number
  totalBytes: number
  startTime: string
  state: 'in_progress' | 'interrupted' | 'complete'
  paused: boolean
  canResume: boolean
  error?: string
}

/** A download as the host sees it: asked from the browser twice a second while it runs. */
class DownloadItem extends EventEmitter {
  constructor(private progress: Progress, private readonly extension: Target) {
    super()
  }

  getURL = () => this.progress.url
  getFilename = () => this.progress.filename.split('/').at(-1) || decodeURIComponent(new URL(this.progress.finalUrl).pathname.split('/').at(-1) ?? '')
  getSavePath = () => this.progress.filename
  getReceivedBytes = () => this.progress.bytesReceived
  getTotalBytes = () => Math.max(0, this.progress.totalBytes)
  getStartTime = () => Date.parse(this.progress.startTime) / 1000
  isPaused = () => this.progress.paused
  canResume = () => this.progress.canResume
  getState = () => {
    const { state, error } = this.progress
    if (state === 'complete') return 'completed'
    if (state === 'in_progress') return 'progressing'
    return error?.startsWith('USER_') ? 'cancelled' : 'interrupted'
  }

  pause = () => this.order('pause')
  resume = () => this.order('resume')
  cancel = () => this.order('cancel')

  async follow() {
    for (;;) {
      const before = this.progress
      const [now] = await this.extension.evaluate<Progress[]>(`chrome.downloads.search({ id: ${before.id} })`)
      if (!now) return
      this.progress = now
      const state = this.getState()
      if (state === 'completed' || state === 'cancelled' || (state === 'interrupted' && !now.canResume)) return void this.emit('done', {}, state)
      const changed = now.bytesReceived !== before.bytesReceived || now.paused !== before.paused || now.state !== before.state
      if (changed) this.emit('updated', {}, state)
      await new Promise(resolve => setTimeout(resolve, POLL))
    }
  }

  private order(method: 'pause' | 'resume' | 'cancel') {
    this.progress = { ...this.progress, paused: method === 'pause' }
    this.extension.evaluate(`chrome.downloads.${method}(${this.progress.id})`).catch(() => undefined)
  }
}

export async function followDownloads(extension: Target, session: Session): Promise<void> {
  extension.on('Runtime.bindingCalled', async ({ name, payload }) => {
    if (name !== 'downloadStarted') return
    const [progress] = await extension.evaluate<Progress[]>(`chrome.downloads.search({ id: ${Number(payload)} })`)
    if (!progress) return
    const item = new DownloadItem(progress, extension)
    session.emit('will-download', {}, item)
    item.follow().catch(() => undefined)
  })
  await extension.send('Runtime.addBinding', { name: 'downloadStarted' })
}
