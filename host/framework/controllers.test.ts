import { expect, it, vi } from 'vitest'
import { Controller, openChannels } from './controllers'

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

it('makes a channel of each method, and of nothing else', () => {
  expect([...handlers.keys()]).toEqual(['controller.forms.loginDesk', 'open-external'])
})

it.each([
  ['the interface', { url: `${page}?a=1#/desktop`, parent: null }, true],
  ['a foreign page in its window', { url: 'https://example.com/', parent: null }, false],
  ['another local file', { url: 'file:///client/public/dist/index.html.html', parent: null }, false],
  ['the interface in a frame', { url: page, parent: {} }, false],
  ['a page that has gone', null, false],
])('answers a call that comes from %s: %s', (_name, senderFrame, answered) => {
  opened.length = 0
  handlers.get('open-external')!({ senderFrame }, 'https://example.com/help')
  handlers.get('open-external')!({ senderFrame }, 'file:///bin/sh')
  expect(opened).toEqual(answered ? ['https://example.com/help'] : [])
  const call = () => handlers.get('controller.forms.loginDesk')!({ senderFrame }, undefined)
  if (answered) expect(call()).toBe('shown')
  else expect(call).toThrow('not offered')
})
