/*
 * Opens the channels of a small controller on a mocked `ipcMain` and calls the handlers directly
 * with different senders. Both the controller's channel and the one for outside addresses must
 * serve the interface's own page alone.
 */
import { expect, it, vi } from 'vitest'
import { Controller, openChannels } from './controllers'

/**
 * `handle` and `on` both write to this one map, so its keys show the channels in the order in
 * which they were opened.
 */
const { handlers, opened } = vi.hoisted(() => ({ handlers: new Map<string, (event: unknown, argument: unknown) => unknown>(), opened: [] as string[] }))
vi.mock('./logger', () => ({ log: { warn: () => undefined } }))
vi.mock('electron', () => ({
  app: { getAppPath: () => '/client', commandLine: { getSwitchValue: () => '' } },
  ipcMain: { handle: handlers.set.bind(handlers), on: handlers.set.bind(handlers) },
  shell: { openExternal: (url: string) => opened.push(url) },
}))

class FormController extends Controller {
  loginDesk() {
    return 'shown'
  }
}
openChannels({ forms: new FormController() })

const page = 'file:///client/public/dist/index.html'

it('lets the interface call each method of a controller, but not its constructor', () => {
  expect([...handlers.keys()]).toEqual(['controller.forms.loginDesk', 'open-external'])
})

// Query and hash do not matter, but the file must match exactly: "index.html.html" merely begins
// like the page. A frame is told by its parent, and a page that is gone has no sender frame.
it.each([
  ['the interface', true, { url: `${page}?a=1#/desktop`, parent: null }],
  ['a foreign page in the client\'s window', false, { url: 'https://example.com/', parent: null }],
  ['another local file', false, { url: 'file:///client/public/dist/index.html.html', parent: null }],
  ['the interface in a frame', false, { url: page, parent: {} }],
  ['a page that is already gone', false, null],
])('a call that comes from %s is answered: %s', (_name, answered, senderFrame) => {
  opened.length = 0
  handlers.get('open-external')!({ senderFrame }, 'https://example.com/help')
  // Must not be opened even for the interface, so at most the https address is recorded.
  handlers.get('open-external')!({ senderFrame }, 'file:///bin/sh')
  expect(opened).toEqual(answered ? ['https://example.com/help'] : [])
  // Wrapped in a function because the handler throws for a foreign page, which `toThrow` has to
  // catch.
  const call = () => handlers.get('controller.forms.loginDesk')!({ senderFrame }, undefined)
  if (answered) expect(call()).toBe('shown')
  else expect(call).toThrow('not offered')
})
