/*
 * Keeps one handler per channel and runs it when a call for that channel comes in, handing its
 * result back as a promise.
 */
import { EventEmitter } from 'node:events'
import type { Frame } from './frame'

interface Sender {
  sender: unknown
  senderFrame: Frame | null
}

type Handler = (event: Sender, argument: unknown) => unknown

/** The host's side of the channels between the interface and the host. */
class Ipc extends EventEmitter {
  private readonly handlers = new Map<string, Handler>()

  handle(channel: string, handler: Handler) {
    // A second handler for the same channel silently replaces the first.
    this.handlers.set(channel, handler)
  }

  async call(channel: string, event: Sender, argument: unknown): Promise<unknown> {
    const handler = this.handlers.get(channel)
    // Since the method is async, the caller gets a rejected promise, not a throw.
    if (!handler) throw new Error(`No handler registered for '${channel}'`)
    return handler(event, argument)
  }
}

export const ipcMain = new Ipc()
