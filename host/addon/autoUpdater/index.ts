import { app } from 'electron'
import updater from 'electron-updater'
import type { UpdateState } from '@/contract/host'
import { config } from '../../framework/config'
import { send } from '../../framework/events'
import { coreLog, log } from '../../framework/logger'
import { Component } from '../../framework/registry'
import { windows } from '../../framework/windows'
import { bytesChange } from './bytesChange'

const status = { error: -1, available: 1, noAvailable: 2, downloading: 3, downloaded: 4 } as const

/** Checks and downloads when the interface asks, and tells it every step. */
export class AutoUpdaterAddon extends Component {
  private readonly client = updater.autoUpdater

  create(): void {
    log.info('[addon:autoUpdater] load')
    const { options, force } = config.get('addons.autoUpdater')
    const { client } = this
    log.info('[addon:autoUpdater] current version: ', app.getVersion())

    client.logger = coreLog
    client.autoDownload = force
    // A run from the sources goes the same way, up to the installing: there is nothing to install over.
    client.forceDevUpdateConfig = !app.isPackaged
    client.autoInstallOnAppQuit = app.isPackaged
    try {
      client.setFeedURL({ ...options, url: options.url.replace(/\/?$/, '/') })
    } catch (error) {
      log.error('[addon:autoUpdater] setFeedURL error : ', error)
    }

    client.on('checking-for-update', () => this.sendStatusToWindow('正在检查更新...'))
    client.on('update-available', info => this.sendStatusToWindow({ ...info, status: status.available, desc: '有可用更新' }))
    client.on('update-not-available', info => this.sendStatusToWindow({ ...info, status: status.noAvailable, desc: '没有可用更新' }))
    client.on('error', error => this.sendStatusToWindow({ status: status.error, desc: String(error) }))
    client.on('download-progress', ({ percent, transferred, total }) => {
      const percentNumber = Math.floor(percent)
      const totalSize = bytesChange(total)
      const transferredSize = bytesChange(transferred)
      const desc = `已下载 ${percentNumber}% (${transferredSize}/${totalSize})`
      log.info('[addon:autoUpdater] progress: ', desc)
      this.sendStatusToWindow({ status: status.downloading, desc, percentNumber, totalSize, transferredSize })
    })
    client.on('update-downloaded', (info) => {
      this.sendStatusToWindow({ ...info, status: status.downloaded, desc: '下载完成' })
      if (!app.isPackaged) return
      client.quitAndInstall()
      windows.main.destroy()
      app.quit()
    })

    if (force) this.checkUpdate()
  }

  // A failure arrives as the event "error"; the promise says nothing more.
  checkUpdate(): void {
    this.client.checkForUpdates().catch(() => undefined)
  }

  download(): void {
    this.client.downloadUpdate().catch(() => undefined)
  }

  sendStatusToWindow(content: UpdateState | string = ''): void {
    send('app.updater', JSON.stringify(content))
  }
}
