import { app } from 'electron'
import { config, environment, unknownEnvironment } from './config'
import { asksBeforeQuit, endClient } from './exit'
import { coreLog } from './logger'
import { setApplicationMenu } from './menu'
import { limitPermissions } from './permissions'
import { Component } from './registry'
import { startPage } from './start-page'
import { windows } from './windows'

let quitting = false

/** A quit has begun: a window that is otherwise hidden on close may then really close. */
export const isQuitting = () => quitting

/** Leads from the program's start to a loaded page. What this client does on the way stands in the methods that a subclass defines. */
export abstract class Application extends Component {
  /** Starts the add-ons: the main window exists then, its page is not loading yet. */
  protected abstract preload(): Promise<void>
  protected ready(): void {}
  protected electronAppReady(): void {}
  protected windowReady(): void {}
  protected beforeClose(): void {}

  async start(): Promise<void> {
    if (unknownEnvironment) coreLog.warn('[config] unknown environment "%s", none is used', environment)
    // A second start hands its arguments to the first and ends.
    if (!app.requestSingleInstanceLock()) return app.quit()
    // The program's name is part of the user agent that each request sends, and some sites refuse Chinese letters there.
    app.userAgentFallback = app.userAgentFallback.replace(/[^ -~]/g, '')
    // The language of what the browser itself says, in forms and in its viewer for PDF files.
    app.commandLine.appendSwitch('lang', 'zh-CN')
    if (!config.get('hardGpu').enable) app.disableHardwareAcceleration()
    this.watchFailures()
    app.on('before-quit', (event) => {
      if (asksBeforeQuit()) return event.preventDefault()
      quitting = true
      this.beforeClose()
    })
    app.on('window-all-closed', () => app.quit())
    this.ready()

    await app.whenReady()
    setApplicationMenu()
    limitPermissions()
    this.electronAppReady()

    const window = windows.create('main', config.get('windowsOption'))
    await attempt(() => this.windowReady())
    await attempt(() => this.preload())
    if (config.get('openDevTools')) window.webContents.openDevTools()
    await window.loadURL(startPage)
  }

  private watchFailures() {
    const { mainExit, rendererExit } = config.get('exception')
    const report = (error: unknown) => {
      coreLog.error('[host] uncaught', error)
      if (mainExit) app.exit(1)
    }
    process.on('uncaughtException', report)
    process.on('unhandledRejection', report)
    app.on('render-process-gone', (_event, _contents, { reason }) => {
      if (reason === 'clean-exit') return
      coreLog.error('[host] a page\'s process has ended: %s', reason)
      if (rendererExit) endClient()
    })
  }
}

/** A step of the start may fail: the user still gets a window with its page. */
async function attempt(step: () => void | Promise<void>) {
  try {
    await step()
  } catch (error) {
    coreLog.error('[host] a step of the start has failed', error)
  }
}
