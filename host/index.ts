/*
 * Ties the host's parts to the program's events and to the main window. Starts from outside, by a
 * second instance or a link, go to the `awaken` addon, and the page hears of a finished WeChat
 * sign-in through an event.
 */
import { app } from 'electron'
import { addons } from './addon/addons'
import { gateway } from './config/settings'
import { channels } from './controller/channels'
import { Application } from './framework/application'
import { config } from './framework/config'
import { openChannels } from './framework/controllers'
import { send } from './framework/events'
import { windows } from './framework/windows'
import { services } from './service/services'
import { cleanUpLog } from './utils/clearCache'

/** The address to which WeChat leads the window once its code was scanned. */
const signInFeedback = `${gateway}/test_web/usrctr/wxweb_login/wxweb_login_fedback.html`

export class Index extends Application {
  protected override ready() {
    openChannels(channels)
    // Electron raises this in the instance that already runs, with the arguments of the new one.
    // Arguments that `awaken` doesn't handle just bring the window forward.
    app.on('second-instance', (_event, argv) => {
      if (addons('awaken').handleArgv(argv)) return
      windows.showMain()
    })
    // On macOS a link may start the program, which then hears of it before it is ready.
    app.on('open-url', (event, url) => {
      // Tells macOS that the program deals with the link itself.
      event.preventDefault()
      addons('awaken').handleUrl(url)
    })
  }

  protected async preload() {
    addons('tray').create()
    addons('awaken').create()
    addons('autoUpdater').create()
  }

  protected override windowReady() {
    if (config.get('windowsOption').show) return
    const window = windows.main
    // The window stays hidden until its page can be painted, so the user sees no empty frame.
    window.once('ready-to-show', () => {
      window.show()
      window.focus()
    })

    // Stopping the navigation keeps the interface loaded, so it is still there to receive the
    // event. The whole address is passed on, with whatever query follows the compared beginning.
    window.webContents.on('will-navigate', (details) => {
      if (!details.url.startsWith(signInFeedback)) return
      details.preventDefault()
      send('controller.login.weixinLogin', { url: details.url })
    })
    services('intercept').allowSignInFrames(window)
    services('intercept').interceptRequests(window)
    services('form').monitorFullScreenStatus()
    services('form').setMinimumResolution()
    services('form').followDisplays()
    services('download').monitorDownloadUpdates(window)
    // Not awaited: nothing here depends on the old logs being gone.
    void cleanUpLog()
  }
}
