/*
 * Hands the host's add-on classes to the registry under short names; those of all but
 * `chromeExtension` are also the keys of their settings under `addons`.
 */
import { registry } from '../framework/registry'
import { AutoUpdaterAddon } from './autoUpdater'
import { AwakenAddon } from './awaken'
import { ChromeExtensionAddon } from './chromeExtension'
import { JavaServerAddon } from './javaServer'
import { TrayAddon } from './tray'

export const addons = registry({
  tray: TrayAddon,
  awaken: AwakenAddon,
  autoUpdater: AutoUpdaterAddon,
  // Nothing creates these two at start.
  chromeExtension: ChromeExtensionAddon,
  javaServer: JavaServerAddon,
})
