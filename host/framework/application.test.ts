/*
 * Runs the real start and exit code against a mocked Electron, to check that a failed step does
 * not keep the page from loading and which ways of ending the client ask the page first. Each test
 * starts a fresh copy of the modules through `start`, while the mocked `app` carries the events
 * between them.
 */
import { app, type IpcMainInvokeEvent } from 'electron'
import { beforeEach, expect, it, vi } from 'vitest'

/**
 * `names` holds the open windows by name, `send` records the questions to the page, and `end` is
 * called when the program would really end.
 */
const { window, names, send, end } = vi.hoisted(() => ({ window: { loadURL: vi.fn() }, names: new Map<string, number>(), send: vi.fn(), end: vi.fn() }))
vi.mock('electron', async () => {
  const app = Object.assign(new (await import('node:events')).EventEmitter(), {
    userAgentFallback: 'Mozilla/5.0 鹿禾vuru/1.0.0 Safari', getAppPath: () => '/client', commandLine: { getSwitchValue: () => '', appendSwitch: () => undefined },
    requestSingleInstanceLock: () => true, disableHardwareAcceleration: () => undefined, whenReady: async () => undefined,
    // Does as Electron does: it announces the quit and ends only if no listener has prevented it.
    quit: () => {
      const preventDefault = vi.fn()
      app.emit('before-quit', { preventDefault })
      if (!preventDefault.mock.calls.length) end()
    },
  })
  // The focused window is the same object as the main one, so `closeWindow` goes on to
  // `endClient`.
  return { app, BrowserWindow: { getFocusedWindow: () => window } }
})
vi.mock('../service/services', () => ({}))
vi.mock('./events', () => ({ send }))
vi.mock('./logger', () => ({ coreLog: { error: () => undefined } }))
vi.mock('./menu', () => ({ setApplicationMenu: () => undefined }))
vi.mock('./permissions', () => ({ limitPermissions: () => undefined }))
vi.mock('./windows', () => ({
  windows: {
    main: window, showMain: () => undefined, contentsId: names.get.bind(names),
    create: (name: string) => {
      names.set(name, 1)
      return window
    },
  },
}))

beforeEach(() => {
  vi.unstubAllGlobals()
  // The quitting flag and the state of the exit live in modules, so without this reset one test's
  // quit would carry over into the next.
  vi.resetModules()
  vi.clearAllMocks()
  // The mocked `app` is shared by the tests; listeners left from an earlier start would answer the
  // next quit too.
  app.removeAllListeners()
  // Keeps the start from adding its handlers for uncaught errors to the process that runs the
  // tests.
  vi.spyOn(process, 'on').mockReturnValue(process)
})

async function start() {
  // Imported here and not at the top, so that it is loaded anew after the reset.
  const { Application, isQuitting } = await import('./application')
  // Both steps throw on purpose in every start, so the other tests also pass through the failure
  // handling.
  await new class extends Application {
    protected override windowReady() { throw new Error('no records') }
    protected async preload() { throw new Error('no tray') }
  }().start()
  return isQuitting
}

it('loads the client\'s page even if an earlier step of the start has failed', async () => {
  await start()
  expect(window.loadURL).toHaveBeenCalledWith('file:///client/public/dist/index.html')
})

it('tells sites the client\'s name in plain letters, since some refuse Chinese ones', async () => {
  await start()
  expect(app.userAgentFallback).toBe('Mozilla/5.0 vuru/1.0.0 Safari')
})

// Only the plain quit on macOS with a main window asks. The other ways end at once, because the
// platform differs, `endClient` was used or the main window is gone. In the last row `delete`
// gives true, as the start has created "main", and so the quit follows.
it.each<[string, NodeJS.Platform, boolean, () => unknown]>([
  ['the Dock', 'darwin', true, () => app.quit()],
  ['a signal', 'linux', false, () => app.quit()],
  ['the window\'s "×"', 'darwin', false, async () => new (await import('../controller/forms')).FormController().closeWindow(undefined, {} as IpcMainInvokeEvent)],
  ['a crash of its page', 'darwin', false, () => app.emit('render-process-gone', {}, {}, { reason: 'crashed' })],
  ['an update that has closed the window', 'darwin', false, () => names.delete('main') && app.quit()],
])('ending the client by %s on %s asks its page first: %s', async (_way, platform, asks, quit) => {
  // Changes only the platform; everything else is still found through the prototype.
  vi.stubGlobal('process', Object.create(process, { platform: { value: platform } }))
  const isQuitting = await start()
  const { answerExit } = await import('./exit')
  // Questions sent, quitting flag and ends: [1, false, 0] means that the page was asked and the
  // quit held back, [0, true, 1] that the client ended unasked.
  const seen = () => [send.mock.calls.length, isQuitting(), end.mock.calls.length]
  await quit()
  expect(seen()).toEqual(asks ? [1, false, 0] : [0, true, 1])
  if (!asks) return

  // A refusal holds for one quit only: the next one asks again, which makes two questions.
  answerExit(false)
  await quit()
  expect(seen()).toEqual([2, false, 0])
  // Consent ends the client by itself, without a third question.
  answerExit(true)
  expect(seen()).toEqual([2, true, 1])
})
