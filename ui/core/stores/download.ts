import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { defineStore } from 'pinia'
import { computed, ref, watch } from 'vue'
import type { Id } from '@/contract/envelope'
import type { DownloadRecord } from '@/contract/host'
import { ipcApiRoute } from '@/ui/core/host/channels'
import { bytesChange } from '@/ui/core/utils/numbers'
import { ownedState } from './owned'
import { useUserStore } from './user'

const isRunning = ({ status }: DownloadRecord) => status === 1

/** What the host downloads, and which of its views are open. Outside the host nothing is downloaded. */
export const useDownload = defineStore('downloadStore', () => {
  const downloadPreview = ref(false)
  const downloadDialog = ref(false)
  const downlaodPage = ref(false)
  const downloadFile = ref(false)
  /** The address that is downloaded once the user agrees. */
  const downloadUrl = ref('')
  /** The downloads since the host was started, as it last reported them, also those of former users, which go on. The list itself outlives a restart. */
  const downloadingTask = ref<(DownloadRecord & { owner?: Id })[]>([])
  const completedTasks = ref<DownloadRecord[]>([])

  const user = useUserStore()
  /** The user whom a new download belongs to, even if its first report comes only after they have signed out. */
  let beginner = user.userId
  watch(() => user.userId, (id) => { beginner = id ?? beginner }, { flush: 'sync' })

  const ownTasks = computed(() => downloadingTask.value.filter(task => task.owner === user.userId))
  const totalSpeed = computed(() => bytesChange(ownTasks.value.reduce((sum, task) => sum + speedOf(task), 0)))
  const totalSize = computed(() => bytesChange(ownTasks.value.reduce((sum, task) => sum + task.totalBytes, 0)))
  const allCompleted = computed(() => !ownTasks.value.some(isRunning))
  const displayProgress = computed(() => ownTasks.value.find(isRunning)?.downloadRatio ?? 0)

  ownedState(() => {
    downloadPreview.value = downloadDialog.value = false
    cancelDownload()
  })

  async function createDownloadTask(address?: string, fileName?: string): Promise<void> {
    const url = address || downloadUrl.value
    cancelDownload()
    if (!url || !window.host) return
    try {
      await window.host.invoke(ipcApiRoute.downloadFile, { url, fileName })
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

  /** Hides the pill in the corner until another download starts. */
  function hidePreview(): void {
    downloadPreview.value = false
    dismissed = true
  }

  function handleCallback(reported: DownloadRecord[]): void {
    const known = new Map(downloadingTask.value.map(task => [task.taskId, task]))
    downloadingTask.value = reported.map(task => ({ ...task, owner: known.has(task.taskId) ? known.get(task.taskId)?.owner : beginner }))
    if (ownTasks.value.some(task => !known.has(task.taskId))) dismissed = false
    if (ownTasks.value.length && !dismissed && !downloadDialog.value && !downlaodPage.value) downloadPreview.value = true
  }

  async function obtainCompletedRecords(): Promise<void> {
    completedTasks.value = (await window.host?.invoke(ipcApiRoute.getAllDownloadRecords))?.all_list ?? []
  }

  /** Downloads that were running when the list was stored may have ended with the client: the host is asked. */
  async function catchUp(): Promise<void> {
    const kept = downloadingTask.value
    if (!window.host || !kept.some(isRunning)) return
    await obtainCompletedRecords()
    if (downloadingTask.value !== kept) return
    const records = new Map(completedTasks.value.map(record => [record.taskId, record]))
    downloadingTask.value = kept.map(task => isRunning(task) ? { ...task, status: -1, ...records.get(task.taskId) } : task)
  }

  return {
    downloadPreview, downloadDialog, downlaodPage, downloadFile, downloadUrl, downloadingTask, ownTasks, completedTasks,
    totalSpeed, totalSize, allCompleted, displayProgress,
    createDownloadTask, openDownloadPath, cancelDownload, openDialog, hidePreview, handleCallback, obtainCompletedRecords, catchUp,
  }
}, { persist: { pick: ['downloadingTask'] } })

/** A record keeps the speed of its last report, also when nothing moves any more. */
export function speedOf({ status, isPaused, speed = 0 }: Partial<DownloadRecord>): number {
  return status === 1 && !isPaused ? speed : 0
}
