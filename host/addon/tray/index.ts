import { app, Menu, nativeImage, Tray } from 'electron'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { isQuitting } from '../../framework/application'
import { config, hotReload } from '../../framework/config'
import { askToExit } from '../../framework/exit'
import { log } from '../../framework/logger'
import { homeDir } from '../../framework/paths'
import { Component } from '../../framework/registry'
import { windows } from '../../framework/windows'

export class TrayAddon extends Component {
  /** Kept here, since an icon that nothing refers to is garbage-collected and vanishes from the tray. */
  private tray: Tray | undefined

  create(): void {
    // In `npm run dev` a closed window ends the client, so no icon is needed to bring it back.
    if (hotReload) return
    log.info('[addon:tray] load')
    const { title, icon } = config.get('addons.tray')
    const window = windows.main

    window.on('close', (event) => {
      if (isQuitting()) return
      event.preventDefault()
      window.hide()
    })
    // With "activate", macOS tells of a click in the Dock, but also of the program's own start, when no window is to be shown yet.
    window.once('show', () => app.on('activate', () => windows.showMain()))

    this.tray = new Tray(pictureOf(join(homeDir(), icon)))
    this.tray.setToolTip(title)
    this.tray.setContextMenu(Menu.buildFromTemplate([
      { label: '显示', click: () => windows.showMain() },
      { label: '退出', click: askToExit },
    ]))
  }
}

/** The menu bar of macOS shows a picture in its full size, or in half of it if the picture says that it was drawn for a fine display. */
function pictureOf(path: string) {
  return process.platform === 'darwin' ? nativeImage.createFromBuffer(readFileSync(path), { scaleFactor: 2 }) : path
}
