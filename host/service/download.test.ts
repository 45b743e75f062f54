import type { BrowserWindow } from 'electron'
import { EventEmitter } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it, vi } from 'vitest'
import type { DownloadRecord } from '@/contract/host'
import { StorageService } from './database/jsondb'
import { DownloadService } from './download'

const { folder, pushed } = vi.hoisted(() => ({ folder: { path: '' }, pushed: [] as DownloadRecord[][] }))
vi.mock('electron', () => ({}))
vi.mock('../framework/paths', () => ({ dataDir: () => folder.path }))
vi.mock('../framework/logger', () => ({ log: {}, coreLog: {} }))
vi.mock('../framework/events', () => ({ send: (_event: string, list: DownloadRecord[]) => pushed.push(list) }))
vi.mock('./services', () => ({ services: () => records }))
folder.path = mkdtempSync(join(tmpdir(), 'vuru-downloads-'))
afterAll(() => rmSync(folder.path, { recursive: true }))
const records = new StorageService()

const session = new EventEmitter()
const progress: number[] = []
const service = new DownloadService()
service.monitorDownloadUpdates({ webContents: { session }, isDestroyed: () => false, setProgressBar: (value: number) => progress.push(value) } as unknown as BrowserWindow)

function download(start: number, total: number) {
  let received = 0
  const item = Object.assign(new EventEmitter(), {
    getStartTime: () => start, getTotalBytes: () => total, getReceivedBytes: () => received, getState: () => 'progressing',
    getFilename: () => 'a.pdf', getURL: () => 'https://example.com/a.pdf', getSavePath: () => '/a.pdf', isPaused: () => true, canResume: () => false,
  })
  session.emit('will-download', {}, item)
  return (event: 'updated' | 'done', state: string, bytes: number) => {
    received = bytes
    item.emit(event, {}, state)
    return pushed.at(-1)?.find(({ taskId }) => taskId === start)
  }
}

it('records how far each download has come, and how it ended', () => {
  const first = download(1.25, 1000)
  expect(first('updated', 'progressing', 499)).not.toHaveProperty('speed')
  expect(first('updated', 'progressing', 999)).toMatchObject({ status: 1, downloadRatio: 99, speed: 1000 })
  // The same address to the same place, from a server that tells no size.
  const second = download(1.5, 0)
  expect(second('updated', 'progressing', 10)).toBeUndefined()
  expect(second('done', 'completed', 20)).toMatchObject({ status: 2, downloadRatio: 100, bytesReceived: 20 })
  expect(first('done', 'cancelled', 999)).toMatchObject({ status: -1, downloadRatio: 99 })
  expect(progress).toEqual([0.49, 0.99, -1, -1])
  expect(service.getAllTask().map(({ taskId }) => taskId)).toEqual([1.25, 1.5])
  expect(() => service.pauseOrStartById(1.25)).toThrow('can\'t be resumed')
})
