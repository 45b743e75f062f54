import type { BrowserWindow, DownloadItem, FileFilter } from 'electron'
import { statfsSync } from 'node:fs'
import { basename, dirname } from 'node:path'
import type { DownloadRecord } from '@/contract/host'
import { documentServers } from '../config/settings'
import { send } from '../framework/events'
import { log } from '../framework/logger'
import { Component, the } from '../framework/registry'
import { interfaceOrigin } from '../framework/start-page'
import { windows } from '../framework/windows'
import { StorageService } from './database/jsondb'
import { fileNameOf, suffixIn } from './fileName'

const UPDATE_CHANNEL = 'controller.download.monitoringDownloadStatus'
const CACHE_KEY = 'download_record'

/** Progress is reported about twice a second; the speed counts the bytes since the last report. */
const REPORT_SECONDS = 0.5

/** How often a download that was broken off tries to go on. */
const RETRY = 5000

/** Follows every download of the main window and keeps a record of each. */
export class DownloadService extends Component {
  private readonly records = the(StorageService)
  /** The downloads of this run, by the time of their start, which is also the id of their record. */
  private readonly live = new Map<number, DownloadItem>()
  /** What the interface calls the files of this run, by the addresses that it asked for. */
  private readonly names = new Map<string, string>()

  constructor() {
    super()
    this.initCache()
  }

  start(url: string, fileName = ''): void {
    if (!/^https?:/i.test(url) || !URL.canParse(url)) throw new Error('no address to download from')
    this.names.set(new URL(url).href, fileName)
    windows.main.webContents.downloadURL(url)
  }

  monitorDownloadUpdates(window: BrowserWindow): void {
    window.webContents.session.on('will-download', (event, item) => {
      if (isWanted(item)) this.follow(window, item)
      else event.preventDefault()
    })
  }

  private follow(window: BrowserWindow, item: DownloadItem) {
    const taskId = this.idOf(item)
    this.live.set(taskId, item)
    const known = this.knownNameOf(item)
    const name = fileNameOf(known, item.getURLChain(), item.getMimeType())
    // Where it is saved, the user decides in the system's dialog, which replaces no other file unasked.
    item.setSaveDialogOptions({ title: '另存为', filters: typesOf(name || item.getFilename()), ...name && { defaultPath: name } })
    let recorded = false
    /** How many bytes had come when the download was broken off. */
    let brokenAt: number | undefined
    const retry = setInterval(() => {
      if (brokenAt !== undefined && item.getState() === 'interrupted' && item.canResume() && hasRoom(item)) item.resume()
    }, RETRY)
    const report = (status: DownloadRecord['status'], downloadRatio = ratioOf(item)) => {
      recorded = true
      const broken = brokenAt === undefined ? undefined : hasRoom(item) ? 'connection' : 'disk'
      const isPaused = broken !== undefined || item.isPaused()
      const fields = baseFields(item, name)
      // A server's refusal is a page, whose suffix must not stay in the record: a later try may bring the file itself.
      if (status === -1 && name && !item.getReceivedBytes()) fields.fileName = known
      this.write({ taskId, ...fields, isPaused, broken, downloadRatio, status })
      if (!window.isDestroyed()) window.setProgressBar(status === 1 && !isPaused ? downloadRatio / 100 : -1)
    }

    item.on('updated', (_event, state) => {
      const received = item.getReceivedBytes()
      // The download only tries to go on: nothing more has come.
      if (state === 'progressing' && received === brokenAt) return
      brokenAt = state === 'interrupted' ? received : undefined
      if (recorded || brokenAt !== undefined || (received && item.getTotalBytes())) report(1)
    })
    item.once('done', (_event, state) => {
      clearInterval(retry)
      brokenAt = undefined
      if (state === 'completed') report(2, 100)
      else report(-1)
    })
  }

  getAllTask(): DownloadRecord[] {
    return this.records.getList(CACHE_KEY)
  }

  /** Pauses a running download and goes on with a paused one. Throws for any other, or the user would be told of a success. */
  pauseOrStartById(id: number): void {
    const item = this.live.get(id)
    if (!item || item.getState() !== 'progressing' && item.getState() !== 'interrupted') throw new Error(`no unfinished download ${id}`)
    if (!item.isPaused() && item.getState() === 'progressing') {
      // A download that was broken off is trying to go on already.
      if (!this.getAllTask().some(({ taskId, broken }) => taskId === id && broken)) item.pause()
      return
    }
    if (!item.canResume()) throw new Error(`download ${id} can't be resumed`)
    item.resume()
  }

  /** The file's name as the interface knows it. Empty where the server's answer names the file, unless that name is too long: then it is returned, to be shortened. */
  private knownNameOf(item: DownloadItem): string {
    if (/\bfilename\*?\s*=\s*"?[^\s";]/i.test(item.getContentDisposition())) return isTooLong(item.getFilename()) ? item.getFilename() : ''
    return this.names.get(new URL(item.getURLChain()[0]).href) ?? ''
  }

  /** The time of the download's start, made unique: downloads that begin together may have the same one. */
  private idOf(item: DownloadItem): number {
    let id = item.getStartTime()
    while (this.live.has(id)) id += 0.001
    return id
  }

  private write(record: DownloadRecord): void {
    const list = this.getAllTask()
    const index = list.findIndex(each => each.taskId === record.taskId)
    if (index < 0) list.push(record)
    // A server that can't go on where the download broke off begins again, with fewer bytes than before.
    else list[index] = { ...list[index], ...record, speed: Math.max(0, record.bytesReceived - list[index].bytesReceived) / REPORT_SECONDS }
    this.save(list, record.status === 1)
    send(UPDATE_CHANNEL, list.filter(each => this.live.has(each.taskId)))
  }

  /** A download that was running when the host ended has failed. */
  private initCache(): void {
    const list = this.getAllTask()
    if (!list.some(record => record.status === 1)) return
    this.save(list.map(record => record.status === 1 ? { ...record, status: -1, speed: 0, downloadRatio: 0 } : record))
  }

  /** On a full disk the list can't be saved, either. That is only logged: the page still hears of the download, and the client still starts. */
  private save(list: DownloadRecord[], soon = false) {
    try {
      if (soon) this.records.setListSoon(CACHE_KEY, list)
      else this.records.setList(CACHE_KEY, list)
    } catch (error) {
      log.error('[download]', error)
    }
  }
}

/** Until the user has chosen where to save it, a file has the name that was proposed. */
function baseFields(item: DownloadItem, name: string) {
  return {
    fileName: basename(item.getSavePath()) || name || item.getFilename(),
    totalBytes: item.getTotalBytes(),
    originalUrl: item.getURL(),
    bytesReceived: item.getReceivedBytes(),
    path: item.getSavePath(),
  }
}

/** The file types for the save dialog: without them, Windows would add no suffix to a name that the user types. */
function typesOf(name: string): FileFilter[] {
  const suffix = suffixIn(name).slice(1)
  return suffix ? [{ name: `${suffix.toUpperCase()} 文件`, extensions: [suffix] }, { name: '所有文件', extensions: ['*'] }] : []
}

function ratioOf(item: DownloadItem): number {
  const total = item.getTotalBytes()
  return total ? Math.floor(100 * item.getReceivedBytes() / total) : 0
}

/** Whether a file name is too long for the system: Linux counts its bytes, others its letters. The mark of an unfinished download, or a number behind the name, needs room, too. */
function isTooLong(name: string): boolean {
  const length = process.platform === 'linux' ? Buffer.byteLength(name) : name.length
  return length + ' (1).crdownload'.length > 255
}

/** Whether the rest of the file fits on the disk: on a full one, each try to go on would only fill it again. */
function hasRoom(item: DownloadItem): boolean {
  try {
    const { bavail, bsize } = statfsSync(dirname(item.getSavePath()))
    return bavail * bsize > item.getTotalBytes() - item.getReceivedBytes()
  } catch {
    // How much room there is can't be told, so the browser may try.
    return true
  }
}

/**
 * A framed site could otherwise fill the user's folder with programs. Document servers are trusted: what they
 * convert is ready long after the click that asked for it.
 */
function isWanted(item: DownloadItem): boolean {
  return item.hasUserGesture() || ['', interfaceOrigin, ...documentServers].includes(item.getInitiatorOrigin())
}
