import type { HostEvent, HostEvents } from '@/contract/host'

/** Whether the page runs in the desktop client. In a browser every helper of this folder does nothing. */
export function isElectron(): boolean {
  return window.host !== undefined
}

/** Replaces the former listener, so that a screen that starts again hears each event once. */
export function listen<Event extends HostEvent>(event: Event, handler: (payload: HostEvents[Event]) => void): void {
  window.host?.removeAllListeners(event)
  window.host?.on(event, (_event, payload) => handler(payload))
}

/** For calls that may fail without anybody waiting for them. */
export function quietly(call: Promise<unknown> | undefined): void {
  call?.catch(() => undefined)
}
