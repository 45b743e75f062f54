import dayjs from 'dayjs'
import { spawn } from 'node:child_process'
import { realpathSync, statSync } from 'node:fs'
import { resolve, sep } from 'node:path'
import { addons } from '../addon/addons'
import { Controller, type ChannelsOf } from '../framework/controllers'
import { log } from '../framework/logger'
import { extraResourcesDir } from '../framework/paths'

export class FrameworkController extends Controller implements ChannelsOf<'framework'> {
  /** Starts a program that is shipped with the client, by itself and never through a system shell. */
  openSoftware(name: string) {
    if (!name) return false
    const path = shippedProgram(name)
    log.info('[openSoftware] softwarePath:', path)
    if (!path) return false
    spawn(path, { detached: true, stdio: 'ignore' }).on('error', error => log.error('[openSoftware]', error)).unref()
    return true
  }

  checkForUpdater() {
    addons('autoUpdater').checkUpdate()
  }

  downloadApp() {
    addons('autoUpdater').download()
  }

  ipcInvokeMsg(text: string) {
    return `${text} - ${dayjs().format('YYYY-MM-DD HH:mm:ss')}`
  }

  ipcSendSyncMsg(text: string) {
    return `${text} - ${dayjs().format('YYYY-MM-DD HH:mm:ss')}`
  }
}

/** The file that the name leads to once links are followed, if it lies in the folder of shipped programs. */
function shippedProgram(name: string): string | undefined {
  try {
    const folder = realpathSync(extraResourcesDir())
    const path = realpathSync(resolve(folder, name))
    return path.startsWith(folder + sep) && statSync(path).isFile() ? path : undefined
  } catch {
    return undefined
  }
}
