import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import type { DownloadRecord } from '@/contract/host'
import { ipcApiRoute } from '@/ui/core/host/channels'
import { getSignInTime } from '@/ui/core/storage/sign-in-keys'
import { bytesChange } from '@/ui/core/utils/numbers'
import { ownedState } from './owned'

const isRunning = ({ status }: DownloadRecord) => status === 1

/** The host goes on with those of former users, and reports them too. */
const isOwn = ({ taskId }: DownloadRecord) => taskId * 1000 >= (getSignInTime() ?? 0)

/** What the host downloads, and which of its views are open. Outside the host nothing is downloaded. */
export const useDownload = defineStore('downloadStore', () => {
  const downloadPreview = ref(false)
  const downloadDialog = ref(false)
  const downlaodPage = ref(false)
  const downloadFile = ref(false)
  /** Waits for the answer of the confirmation. */
  const downloadUrl = ref('')
  /** The user's, of the host's current run, as it reported them last. Kept over restarts. */
  const downloadingTask = ref<DownloadRecord[]>([])
  const completedTasks = ref<DownloadRecord[]>([])

  const totalSpeed = computed(() => bytesChange(downloadingTask.value.reduce((sum, task) => sum + speedOf(task), 0)))
  const totalSize = computed(() => bytesChange(downloadingTask.value.reduce((sum, task) => sum + task.totalBytes, 0)))
  const allCompleted = computed(() => !downloadingTask.value.some(isRunning))
  const displayProgress = computed(() => downloadingTask.value.find(isRunning)?.downloadRatio ?? 0)

  ownedState(() => {
    downloadPreview.value = downloadDialog.value = false
    cancelDownload()
  })

  async function createDownloadTask(address?: string): Promise<void> {
    const url = address || downloadUrl.value
    cancelDownload()
    if (!url || !window.host) return
    try {
      await window.host.invoke(ipcApiRoute.downloadFile, { url })
      downloadPreview.value = true
    } catch {
      ElMessage.error('下载失败')
    }
  }

  function openDownloadPath(url: string): void {
    if (!url) return
    downloadUrl.value = url
    downloadFile.value = true
  }

  function cancelDownload(): void {
    downloadUrl.value = ''
    downloadFile.value = false
  }

  function openDialog(): void {
    downloadDialog.value = true
    downloadPreview.value = false
  }

  let dismissed = false

  /** Until another download starts. */
  function hidePreview(): void {
    downloadPreview.value = false
    dismissed = true
  }

  function handleCallback(reported: DownloadRecord[]): void {
    const tasks = reported.filter(isOwn)
    const known = new Set(downloadingTask.value.map(task => task.taskId))
    if (tasks.some(task => !known.has(task.taskId))) dismissed = false
    if (tasks.length && !dismissed && !downloadDialog.value && !downlaodPage.value) downloadPreview.value = true
    downloadingTask.value = tasks
  }

  async function obtainCompletedRecords(): Promise<void> {
    completedTasks.value = (await window.host?.invoke(ipcApiRoute.getAllDownloadRecords))?.all_list ?? []
  }

  /** What ran when the list was kept may have ended with the client since: the host knows. */
  async function catchUp(): Promise<void> {
    downloadingTask.value = downloadingTask.value.filter(isOwn)
    const kept = downloadingTask.value
    if (!window.host || !kept.some(isRunning)) return
    await obtainCompletedRecords()
    if (downloadingTask.value !== kept) return
    const records = new Map(completedTasks.value.map(record => [record.taskId, record]))
    downloadingTask.value = kept.map(task => isRunning(task) ? records.get(task.taskId) ?? { ...task, status: -1 } : task)
  }

  return {
    downloadPreview, downloadDialog, downlaodPage, downloadFile, downloadUrl, downloadingTask, completedTasks,
    totalSpeed, totalSize, allCompleted, displayProgress,
    createDownloadTask, openDownloadPath, cancelDownload, openDialog, hidePreview, handleCallback, obtainCompletedRecords, catchUp,
  }
}, { persist: { pick: ['downloadingTask'] } })

/** A record keeps the speed of its last report, also when nothing moves any more. */
export function speedOf({ status, isPaused, speed = 0 }: Partial<DownloadRecord>): number {
  return status === 1 && !isPaused ? speed : 0
}
