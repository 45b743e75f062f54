import { defineStore } from 'pinia'
import { ipcApiRoute } from '@/ui/core/host/channels'

export const useDownload = defineStore('downloadStore', () => {
  async function createDownloadTask(url: string): Promise<void> {
    await window.host?.invoke(ipcApiRoute.downloadFile, { url })
  }

  return { createDownloadTask }
})
