/*
 * Answers the page's questions about the machine and its windows, opens folders and stores values
 * through the user data service.
 */
import { app, shell } from 'electron'
import { statSync } from 'node:fs'
import { networkInterfaces } from 'node:os'
import { isAbsolute } from 'node:path'
import { Controller, type ChannelsOf } from '../framework/controllers'
import { windows } from '../framework/windows'
import { services } from '../service/services'

type Folder = Parameters<typeof app.getPath>[0]

export class OsController extends Controller implements ChannelsOf<'os'> {
  getMacAddress() {
    const addresses = Object.values(networkInterfaces()).flatMap(each => each ?? [])
    // Takes the first address that is neither internal nor all zeros, and gives an empty string if
    // there is none.
    const mac = addresses.find(address => !address.internal && address.mac !== '00:00:00:00:00:00')?.mac ?? ''
    console.log('本机mac地址：', mac)
    return mac
  }

  /** Opens a folder and nothing else: opening a file would start the program behind it. */
  openDirectory({ id }: { id: string }) {
    if (!id) return false
    // An absolute path is used as it stands; other values must be one of Electron's folder names,
    // such as "downloads", or `getPath` throws.
    const path = isAbsolute(id) ? id : app.getPath(id as Folder)
    const entry = statSync(path, { throwIfNoEntry: false })
    // On macOS a program is itself a folder ending in ".app", so "/Applications/X.app/" passes as
    // a directory and has to be refused by name.
    if (entry && (!entry.isDirectory() || (process.platform === 'darwin' && /\.app\/*$/i.test(path)))) return false
    void shell.openPath(path)
    // True means that the path was handed to the shell, whose own result is not awaited.
    return true
  }

  setJsonOsData({ key, value }: { key: string, value: unknown }) {
    services('database.userData').setOsData(key, value)
  }

  getWCid(name: string) {
    return windows.contentsId(name)
  }

  getWid(name: string | void) {
    return windows.contentsId(name ?? '')
  }
}
