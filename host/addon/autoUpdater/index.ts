import { app } from 'electron'
import type { AppUpdater } from 'electron-updater'
import type { UpdateState } from '@/contract/host'
import { config } from '../../framework/config'
import { send } from '../../framework/events'
import { coreLog, log } from '../../framework/logger'
import { Component } from '../../framework/registry'
import { windows } from '../../framework/windows'
import { bytesChange } from './bytesChange'

const status = { error: -1, available: 1, noAvailable: 2, downloading: 3, downloaded: 4 } as const

/** Looks for updates and downloads them when the interface asks, and tells it every step. */
export class AutoUpdaterAddon extends Component {
  private client: Promise<AppUpdater> | undefined

  create(): void {
    log.info('[addon:autoUpdater] load')
    log.info('[addon:autoUpdater] current version: ', app.getVersion())
    if (config.get('addons.autoUpdater.force')) this.checkUpdate()
  }

  // A failure arrives as the event "error"; the promise says nothing more.
  checkUpdate(): void {
    this.connect().then(client => client.checkForUpdates()).catch(() => undefined)
  }

  download(): void {
    this.connect().then(client => client.downloadUpdate()).catch(() => undefined)
  }

  sendStatusToWindow(content: UpdateState | string): void {
    send('app.updater', JSON.stringify(content))
  }

  /** Loads the update client only once it is needed, since that takes longer than loading all of the host's own code. */
  private connect(): Promise<AppUpdater> {
    this.client ??= import('electron-updater').then(({ default: { autoUpdater } }) => this.prepare(autoUpdater))
    return this.client
  }

  private prepare(client: AppUpdater): AppUpdater {
    const { options, force } = config.get('addons.autoUpdater')
    client.logger = coreLog
    client.autoDownload = force
    // A run from the sources finds and downloads updates, too, but doesn't install them: there is no installed client to replace.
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
      if (app.isPackaged) this.install(client)
    })
    return client
  }

  private install(client: AppUpdater) {
    // The updater closes all windows. With its "close" listeners, the main window would hide in the tray instead.
    windows.main.removeAllListeners('close')
    client.quitAndInstall()
    // On macOS the system still has to take over the downloaded file, and then quits the client itself.
    if (process.platform === 'darwin') return
    windows.main.destroy()
    app.quit()
  }
}
