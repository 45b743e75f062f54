/*
 * Checks how the tray add-on treats the main window, with plain event emitters standing for
 * Electron's app and window. The test sends the events in the order of a real run: the program's
 * start, the first showing, a close, a click in the Dock, and a close while quitting. The counts
 * of the mocked calls tell which listeners acted.
 */
import { app } from 'electron'
import { EventEmitter } from 'node:events'
import { expect, it, vi } from 'vitest'
import { TrayAddon } from './index'

const { window, showMain, state } = vi.hoisted(() => ({ window: { main: {} as EventEmitter }, showMain: vi.fn(), state: { quitting: false } }))
vi.mock('electron', async () => ({
  app: new (await import('node:events')).EventEmitter(),
  Menu: { buildFromTemplate: () => undefined },
  nativeImage: { createFromBuffer: () => undefined },
  Tray: class { setToolTip() {} setContextMenu() {} },
}))
vi.mock('../../framework/application', () => ({ isQuitting: () => state.quitting }))
vi.mock('../../framework/config', () => ({ hotReload: false, config: { get: () => ({ title: '', icon: 'public/images/tray.png' }) } }))
vi.mock('../../framework/exit', () => ({ askToExit: () => undefined }))
vi.mock('../../framework/logger', () => ({ log: { info: () => undefined } }))
vi.mock('../../framework/paths', () => ({ homeDir: () => '' }))
// A getter, since the test puts its window in place only after the mock has been made.
vi.mock('../../framework/windows', () => ({ windows: { get main() { return window.main }, showMain } }))

it('hides a closed window, and shows it again when the Dock asks for it', () => {
  const hide = vi.fn()
  window.main = Object.assign(new EventEmitter(), { hide })
  new TrayAddon().create()
  // Before the window is first shown, the add-on hasn't yet subscribed to this event, so it must
  // have no effect.
  app.emit('activate')
  expect(showMain).not.toHaveBeenCalled()

  window.main.emit('show')
  const preventDefault = vi.fn()
  window.main.emit('close', { preventDefault })
  app.emit('activate')
  expect([preventDefault, hide, showMain].map(call => call.mock.calls.length)).toEqual([1, 1, 1])

  // While the client quits, the close must go through: the count stays at the one call from
  // before.
  state.quitting = true
  window.main.emit('close', { preventDefault })
  expect(preventDefault).toHaveBeenCalledTimes(1)
})
