/*
 * Finds the folders under `chromeExtension` in the extra resources and loads them into the default
 * session, one after another. A folder's name serves as the extension's id, from which its path is
 * built again. A failed load is logged and answered with false instead of thrown, so the remaining
 * folders still get their turn.
 */
import { session } from 'electron'
import { existsSync, readdirSync } from 'node:fs'
import { join } from 'node:path'
import { log } from '../../framework/logger'
import { extraResourcesDir } from '../../framework/paths'
import { Component } from '../../framework/registry'

/** Loads the unpacked browser extensions that are shipped with the client, if there are any. */
export class ChromeExtensionAddon extends Component {
  async create(): Promise<void> {
    log.info('[addon:chromeExtension] load')
    for (const id of this.getAllIds()) await this.load(id)
  }

  getAllIds(): string[] {
    return this.getDirs(this.getDirectory())
  }

  getDirectory(): string {
    return join(extraResourcesDir(), 'chromeExtension')
  }

  async load(extensionId = ''): Promise<boolean> {
    if (!extensionId) return false
    const path = join(this.getDirectory(), extensionId)
    log.info('[addon:chromeExtension] extensionPath:', path)
    try {
      await session.defaultSession.extensions.loadExtension(path, { allowFileAccess: true })
      return true
    } catch (error) {
      log.error('[addon:chromeExtension] load extension error extensionId:%s, errorInfo:%s', extensionId, error)
      return false
    }
  }

  getDirs(directory?: string): string[] {
    // Reading a missing directory would throw, so a client without extensions gets an empty list.
    if (!directory || !existsSync(directory)) return []
    return readdirSync(directory, { withFileTypes: true }).filter(entry => entry.isDirectory()).map(entry => entry.name)
  }
}
