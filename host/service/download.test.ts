/*
 * Drives one real DownloadService with made-up downloads: each is an event emitter that reaches
 * the service through `will-download` on a mocked session, and a test then plays the download's
 * own events on it. Whatever the service sends to the page is gathered in `pushed`, and the record
 * sent last is what the tests compare. The service and its stored list are shared by all tests, so
 * records pile up and the first two tests depend on their order.
 */
import type { BrowserWindow, SaveDialogOptions } from 'electron'
import { EventEmitter } from 'node:events'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it, vi } from 'vitest'
import type { DownloadRecord } from '@/contract/host'
import { the } from '../framework/registry'
import { StorageService } from './database/jsondb'
import { DownloadService } from './download'

const { folder, pushed } = vi.hoisted(() => ({ folder: { path: '' }, pushed: [] as DownloadRecord[][] }))
vi.mock('electron', () => ({}))
vi.mock('../framework/paths', () => ({ dataDir: () => folder.path }))
vi.mock('../framework/logger', () => ({ log: { error: () => undefined }, coreLog: {} }))
vi.mock('../framework/events', () => ({ send: (_event: string, list: DownloadRecord[]) => pushed.push(list) }))
vi.mock('../framework/start-page', () => ({ interfaceOrigin: 'file://' }))
vi.mock('../framework/windows', () => ({ windows: { main: { webContents: { downloadURL: () => undefined } } } }))
folder.path = mkdtempSync(join(tmpdir(), 'vuru-downloads-'))
afterAll(() => rmSync(folder.path, { recursive: true }))
// This has to be on the disk before the service is constructed, because the constructor reads the
// list and rewrites records that still have status 1.
writeFileSync(join(folder.path, 'cache.json'), JSON.stringify({ download_record: [null, { taskId: 1, status: 1, downloadRatio: 50 }] }))

const session = new EventEmitter()
const progress: number[] = []
const service = new DownloadService()
service.monitorDownloadUpdates({ webContents: { session }, isDestroyed: () => false, setProgressBar: (value: number) => progress.push(value) } as unknown as BrowserWindow)

function download(start: number, total: number, { touched = true, from = '', url = 'https://example.com/a.pdf', disposition = '', path = '/a.pdf', name = 'a.pdf' } = {}) {
  let received = 0
  let dialog: SaveDialogOptions = {}
  const item = Object.assign(new EventEmitter(), {
    getStartTime: () => start, getTotalBytes: () => total, getReceivedBytes: () => received, getState: () => 'progressing',
    getFilename: () => name, getURL: () => url, getSavePath: () => path, isPaused: () => false, canResume: () => false,
    hasUserGesture: () => touched, getInitiatorOrigin: () => from,
    getURLChain: () => [url, 'https://cdn.example.com/9f3a'], getContentDisposition: () => disposition, getMimeType: () => 'application/pdf',
    setSaveDialogOptions: (options: SaveDialogOptions) => { dialog = options },
  })
  const preventDefault = vi.fn()
  // `emit` runs the service's listener before it returns. Only then is the download refused or
  // followed, and `dialog` filled, so the lines below must not read it sooner.
  session.emit('will-download', { preventDefault }, item)
  // The byte count is set before the event, as the service asks the item for it while handling the
  // event. Where the service sends nothing, the result is still the record of an earlier event.
  const report = (event: 'updated' | 'done', state: string, bytes: number) => {
    received = bytes
    item.emit(event, {}, state)
    return pushed.at(-1)?.at(-1)
  }
  return Object.assign(report, { preventDefault, dialog, proposed: dialog.defaultPath ?? '' })
}

it('lists the downloads of earlier runs, the unfinished ones as failed, and leaves out damaged records', () => {
  expect(service.getAllTask()).toEqual([{ taskId: 1, status: -1, downloadRatio: 0, speed: 0 }])
})

it('records how far each download has come, and how it ended', () => {
  const first = download(2.25, 1000)
  expect(first('updated', 'progressing', 499)).not.toHaveProperty('speed')
  // 999 of 1000 bytes are 99.9 percent, rounded down to 99. The 500 bytes since the last report,
  // divided by 0.5 seconds, give 1000.
  expect(first('updated', 'progressing', 999)).toMatchObject({ status: 1, downloadRatio: 99, speed: 1000 })
  expect(first('updated', 'interrupted', 999)).toMatchObject({ status: 1, isPaused: true, broken: 'connection' })
  // The download tries to go on, but nothing more has come.
  expect(first('updated', 'progressing', 999)).toMatchObject({ broken: 'connection' })
  // The server sends the file from its beginning again.
  expect(first('updated', 'progressing', 0)).toMatchObject({ status: 1, isPaused: false, broken: undefined, speed: 0 })
  expect(first('done', 'cancelled', 500)).toMatchObject({ status: -1, downloadRatio: 50 })
  // A second download that begins at the same moment, of a file whose size the server doesn't tell.
  const second = download(2.25, 0)
  second('updated', 'progressing', 10)
  expect(second('done', 'completed', 20)).toMatchObject({ status: 2, downloadRatio: 100, bytesReceived: 20 })
  // The first download gives 0.49, 0.99, -1 when broken off, 0 when it begins again and -1 at its
  // end; the event without new bytes adds nothing. The second gives just its final -1, since
  // progress of an unknown total isn't reported before anything is recorded.
  expect(progress).toEqual([0.49, 0.99, -1, 0, -1, -1])
  // An ended download stays among the live ones, so the second finds 2.25 taken and gets 2.251.
  // Record 1 is stored, but the lists sent to the page leave it out.
  expect(service.getAllTask().map(({ taskId, status }) => [taskId, status])).toEqual([[1, -1], [2.25, -1], [2.251, 2]])
})

it('tells the page that a download has ended, also where that can\'t be recorded', () => {
  // An ended download is saved with `setList`, a running one with `setListSoon`, so the error must
  // come from the former. It is thrown once, and later tests save as usual.
  vi.spyOn(the(StorageService), 'setList').mockImplementationOnce(() => { throw new Error('no space left') })
  expect(download(3, 10)('done', 'completed', 10)).toMatchObject({ taskId: 3, status: 2 })
})

// Either a user's touch or a listed origin is enough. A sandboxed frame has the word "null" as its
// origin, which must not pass for the empty origin of the host.
it.each([
  ['a click in a framed site', { touched: true, from: 'https://example.com' }, true],
  ['a framed site without a click', { touched: false, from: 'https://example.com' }, false],
  ['a sandboxed frame without a click', { touched: false, from: 'null' }, false],
  ['the interface', { touched: false, from: 'file://' }, true],
  ['the host', { touched: false, from: '' }, true],
  ['the document server after converting the file', { touched: false, from: 'http://127.0.0.1:8170' }, true],
])('a download that is begun by %s (%j) is allowed: %s', (_name, by, taken) => {
  expect(download(4, 10, by).preventDefault).toHaveBeenCalledTimes(taken ? 0 : 1)
})

it.each([
  ['no name', '', '招标文件.pdf'],
  ['an empty name', 'attachment; filename=""', '招标文件.pdf'],
  ['a name', 'attachment; filename="notice.pdf"', ''],
  ['an encoded name', 'inline; filename*=UTF-8\'\'notice.pdf', ''],
])('names a downloaded file as the interface does, unless the server gives it a name: here it gives %s', (_name, disposition, name) => {
  const url = 'https://example.com/files?id=公告'
  service.start(url, '招标文件')
  // The same file is downloaded twice, and its user hasn't chosen yet where to save it.
  for (const start of [5, 6]) {
    // The address is given as `href`, with its Chinese letters percent-encoded, because `start`
    // keeps the name under that form.
    const item = download(start, 10, { url: new URL(url).href, disposition, path: '' })
    expect(item.proposed).toBe(name)
    expect(item('updated', 'progressing', 5)).toMatchObject({ fileName: name || 'a.pdf' })
    // A refusal is a page, whose type must not give the file its suffix.
    expect(item('done', 'interrupted', 0)).toMatchObject({ fileName: name ? '招标文件' : 'a.pdf' })
  }
})

// 70 letters and the suffix take 214 bytes, and 229 with the 15 for the mark: still within 255, so
// nothing is proposed, although `fileNameOf` would have cut the name. 300 letters are too many by
// either way of counting, and 66 of them remain.
it.each([[70, ''], [300, `${'标'.repeat(66)}.pdf`]])('shortens a file name from the server only where the system would refuse it: %i letters', (length, proposed) => {
  const name = `${'标'.repeat(length)}.pdf`
  expect(download(7, 10, { disposition: `attachment; filename="${name}"`, name }).proposed).toBe(proposed)
})

it.each([
  ['投标文件.docx', ['docx', '*']],
  ['清单 2.0版', []],
])('the save dialog adds a file\'s own suffix, if there is one, to another name that is typed: %s', (name, types) => {
  const { title, filters = [] } = download(8, 10, { disposition: `attachment; filename="${name}"`, name }).dialog
  expect([title, filters.flatMap(({ extensions }) => extensions)]).toEqual(['另存为', types])
})

it.each(['', 'a.pdf', 'file:///etc/passwd', 'http://'])('starts no download from "%s"', url => expect(() => service.start(url)).toThrow('no address'))
