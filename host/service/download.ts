import type { BrowserWindow, DownloadItem } from 'electron'
import type { DownloadRecord } from '@/contract/host'
import { send } from '../framework/events'
import { log } from '../framework/logger'
import { Component } from '../framework/registry'
import { services } from './services'

const UPDATE_CHANNEL = 'controller.download.monitoringDownloadStatus'
const CACHE_KEY = 'download_record'

/** Progress is reported about twice a second; the speed counts the bytes since the last report. */
const REPORT_SECONDS = 0.5

/** Follows every download of the main window and keeps a record of each. */
export class DownloadService extends Component {
  private readonly records = services('database.jsondb')
  /** The downloads of this run by their start, which is also what tells their records apart. */
  private readonly live = new Map<number, DownloadItem>()

  constructor() {
    super()
    this.initCache()
  }

  monitorDownloadUpdates(window: BrowserWindow): void {
    window.webContents.session.on('will-download', (_event, item) => {
      this.live.set(item.getStartTime(), item)

      item.on('updated', (_event, state) => {
        if (state !== 'progressing' || !item.getReceivedBytes() || !item.getTotalBytes()) return
        const downloadRatio = ratioOf(item)
        this.write({ ...baseFields(item), downloadRatio, status: 1 })
        if (!window.isDestroyed()) window.setProgressBar(downloadRatio / 100)
      })

      item.once('done', (_event, state) => {
        const done = state === 'completed'
        this.write({ ...baseFields(item), downloadRatio: done ? 100 : ratioOf(item), status: done ? 2 : -1 })
        if (!window.isDestroyed()) window.setProgressBar(-1)
      })
    })
  }

  getAllTask(): DownloadRecord[] {
    return this.records.getList(CACHE_KEY)
  }

  /** Pauses a running download and goes on with a paused one; anything else would be a success told for nothing. */
  pauseOrStartById(id: number): void {
    const item = this.live.get(id)
    if (!item || item.getState() !== 'progressing' && item.getState() !== 'interrupted') throw new Error(`no unfinished download ${id}`)
    if (!item.isPaused() && item.getState() === 'progressing') return item.pause()
    if (!item.canResume()) throw new Error(`download ${id} can't be resumed`)
    item.resume()
  }

  private write(record: DownloadRecord): void {
    const list = this.getAllTask()
    const index = list.findIndex(each => each.taskId === record.taskId)
    if (index < 0) list.push(record)
    else list[index] = { ...list[index], ...record, speed: (record.bytesReceived - list[index].bytesReceived) / REPORT_SECONDS }
    this.records.setList(CACHE_KEY, list)
    send(UPDATE_CHANNEL, list.filter(each => this.live.has(each.taskId)))
  }

  /** A download that was running when the host ended has failed. */
  private initCache(): void {
    const list = this.getAllTask()
    if (!list.some(record => record.status === 1)) return
    try {
      this.records.setList(CACHE_KEY, list.map(record => record.status === 1 ? { ...record, status: -1, speed: 0, downloadRatio: 0 } : record))
    } catch (error) {
      // A full disk cuts downloads off; it must not keep the window away as well.
      log.error('[download]', error)
    }
  }
}

function baseFields(item: DownloadItem) {
  return {
    taskId: item.getStartTime(),
    fileName: item.getFilename(),
    totalBytes: item.getTotalBytes(),
    originalUrl: item.getURL(),
    bytesReceived: item.getReceivedBytes(),
    path: item.getSavePath(),
    isPaused: item.isPaused(),
  }
}

function ratioOf(item: DownloadItem): number {
  const total = item.getTotalBytes()
  return total ? Math.floor(100 * item.getReceivedBytes() / total) : 0
}
