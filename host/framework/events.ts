import type { HostEvent, HostEvents } from '@/contract/host'
import { isStartPage } from './start-page'
import { windows } from './windows'

/** Sends an event to the interface in the main window; a foreign page there hears nothing. */
export function send<Event extends HostEvent>(event: Event, payload: HostEvents[Event]): void {
  const window = windows.main
  if (!window.isDestroyed() && isStartPage(window.webContents.getURL())) window.webContents.send(event, payload)
}
