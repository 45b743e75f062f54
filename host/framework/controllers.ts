import { ipcMain, type IpcMainInvokeEvent } from 'electron'
import type { HostCalls, HostChannel } from '@/contract/host'
import { log } from './logger'
import { Component } from './registry'
import { isInterface } from './start-page'
import { openInBrowser } from './windows'

/** The methods that one controller owes the interface, by the contract's table of channels. */
export type ChannelsOf<Module extends string> = {
  [Channel in HostChannel as Channel extends `controller.${Module}.${infer Method}` ? Method : never]:
  (argument: HostCalls[Channel]['argument'], event: IpcMainInvokeEvent) => HostCalls[Channel]['answer'] | Promise<HostCalls[Channel]['answer']>
}

export abstract class Controller extends Component {}

/**
 * Opens a channel for each method of a controller's own class. Inherited ones get none, so that no page can call
 * them.
 */
export function openChannels(controllers: Record<string, Controller>): void {
  for (const [module, controller] of Object.entries(controllers)) {
    for (const method of Object.getOwnPropertyNames(Object.getPrototypeOf(controller))) {
      if (method === 'constructor') continue
      const channel = `controller.${module}.${method}`
      ipcMain.handle(channel, (event, argument: unknown) => {
        if (!isInterface(event.senderFrame)) throw new Error(`${channel} is not offered to this page`)
        return (controller as Record<string, (argument: unknown, event: IpcMainInvokeEvent) => unknown>)[method](argument, event)
      })
    }
  }

  ipcMain.on('open-external', ({ senderFrame }, url: unknown) => {
    if (isInterface(senderFrame) && typeof url === 'string') openInBrowser(url)
    else log.warn('[bridge] an address from a foreign page was not opened')
  })
}
