import { registry } from '../framework/registry'
import { AutoUpdaterAddon } from './autoUpdater'
import { AwakenAddon } from './awaken'
import { TrayAddon } from './tray'

export const addons = registry({ tray: TrayAddon, awaken: AwakenAddon, autoUpdater: AutoUpdaterAddon })
