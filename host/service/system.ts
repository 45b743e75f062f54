/*
 * Translates Node's platform name into the contract's own, and answers false for one outside the
 * table, such as freebsd.
 */
import type { OperatingSystem } from '@/contract/host'
import { Component } from '../framework/registry'

const names: Partial<Record<NodeJS.Platform, OperatingSystem>> = { win32: 'windows', darwin: 'macos', linux: 'linux' }

export class SystemService extends Component {
  getOperatingSystem(): OperatingSystem | false {
    return names[process.platform] ?? false
  }
}
