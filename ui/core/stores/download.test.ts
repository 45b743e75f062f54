// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import persistedState from 'pinia-plugin-persistedstate'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import type { DownloadRecord, HostBridge } from '@/contract/host'
import { useDownload } from './download'
import { useUserStore } from './user'

/**
 * Status 2 counts as not running; tests pass status 1 for a running download.
 */
const record = (taskId: number, fields: Partial<DownloadRecord> = {}): DownloadRecord => ({
  taskId, fileName: `${taskId}.pdf`, totalBytes: 1024 ** 2, bytesReceived: 0, originalUrl: `http://files/${taskId}`,
  path: `/home/${taskId}.pdf`, downloadRatio: 0, isPaused: false, status: 2, ...fields,
})

const invoke = vi.fn()

/**
 * Stands for a start of the client: the new pinia knows only what the plugin reads back from
 * localStorage. It has to be installed in an app, because pinia holds its plugins back until then.
 */
function start() {
  const pinia = createPinia().use(persistedState)
  createApp({}).use(pinia)
  setActivePinia(pinia)
  return useDownload()
}

beforeEach(() => {
  localStorage.clear()
  invoke.mockReset().mockResolvedValue(undefined)
  // Without a host the store returns early and invoke would not be reached.
  window.host = { invoke, on: () => {}, removeAllListeners: () => {}, openExternal: () => {} } satisfies HostBridge
})

it('sums up the running downloads', () => {
  const store = start()
  expect([store.allCompleted, store.totalSize, store.displayProgress]).toEqual([true, '0B', 0])
  // Only task 2 adds to the speed, as 1 is not running and 3 is paused: 2048 bytes give 2KB. The
  // size counts all three, 3 × 1024 ** 2 bytes, and the progress is that of the first running
  // task, 40.
  store.handleCallback([
    record(1, { speed: 5000 }),
    record(2, { status: 1, speed: 2048, downloadRatio: 40 }),
    record(3, { status: 1, speed: 900, isPaused: true }),
  ])
  expect([store.allCompleted, store.totalSpeed, store.totalSize, store.displayProgress]).toEqual([false, '2KB', '3MB', 40])
})

it('downloads the waiting address once the user has agreed, and says when the host refuses', async () => {
  const store = start()
  store.openDownloadPath('')
  expect(store.downloadFile).toBe(false)
  store.openDownloadPath('http://files/a')
  // Not awaited yet: the waiting address is cleared before the host answers, while the pill
  // appears only after it has accepted.
  const accepted = store.createDownloadTask()
  expect([store.downloadFile, store.downloadUrl, store.downloadPreview]).toEqual([false, '', false])
  await accepted
  // The store also passes fileName as undefined, which this matcher disregards.
  expect(invoke).toHaveBeenCalledWith('controller.download.createTask', { url: 'http://files/a' })
  expect(store.downloadPreview).toBe(true)

  store.downloadPreview = false
  invoke.mockRejectedValue(new Error('refused'))
  await store.createDownloadTask('http://files/b')
  expect(store.downloadPreview).toBe(false)
  expect(document.body.textContent).toContain('下载失败')
})

it('shows the download pill when there is news, unless the list is open or the user has closed it', () => {
  const store = start()
  store.downlaodPage = true
  store.handleCallback([record(1)])
  expect(store.downloadPreview).toBe(false)
  store.downlaodPage = false
  store.handleCallback([record(1)])
  expect(store.downloadPreview).toBe(true)
  store.hidePreview()
  // Task 1 is known already, so the pill stays dismissed; the new task 2 below brings it back.
  store.handleCallback([record(1)])
  expect(store.downloadPreview).toBe(false)
  store.handleCallback([record(1), record(2)])
  expect(store.downloadPreview).toBe(true)
  store.openDialog()
  expect([store.downloadDialog, store.downloadPreview]).toEqual([true, false])
})

it('learns after a restart how its downloads ended', async () => {
  start().handleCallback([record(1), record(2, { status: 1 }), record(3, { status: 1 })])
  // The second start reads localStorage, so the list must have been written first.
  await vi.waitFor(() => expect(JSON.parse(localStorage.downloadStore)).toEqual({ downloadingTask: expect.objectContaining({ length: 3 }) }))
  invoke.mockResolvedValue({ all_list: [record(2, { status: -1 })] })
  const store = start()
  await store.catchUp()
  // Task 1 was not running and is left as it was. Task 2 takes its status from the host's record.
  // Task 3 has no record there and falls back to -1.
  expect(store.downloadingTask.map(task => task.status)).toEqual([2, -1, -1])
})

it('shows running downloads to the user who has begun them and to no other, also after a reload', async () => {
  // Switches to the given user, reports the tasks as running and returns the ids that this user is
  // shown.
  const shownTo = (userId: number | undefined, tasks: number[]) => {
    useUserStore().userInfo = { userId } as ReturnType<typeof useUserStore>['userInfo']
    useDownload().handleCallback(tasks.map(taskId => record(taskId, { status: 1 })))
    return useDownload().ownTasks.map(task => task.taskId)
  }
  start()
  expect(shownTo(1, [7])).toEqual([7])
  // Task 8 is first reported while nobody is signed in, and so belongs to user 1, the last one
  // known.
  shownTo(undefined, [7, 8])
  expect(shownTo(2, [7, 8])).toEqual([])
  expect(shownTo(2, [7, 8, 3])).toEqual([3])
  await vi.waitFor(() => expect(JSON.parse(localStorage.downloadStore).downloadingTask).toHaveLength(3))
  start()
  // The owners were stored with the list: 7 and 8 are still those of user 1, and 3 stays with user
  // 2.
  expect(shownTo(1, [7, 8, 3])).toEqual([7, 8])
})
