import type { WebFrameMain } from 'electron'
import { expect, it, vi } from 'vitest'
import { mayUse } from './permissions'

vi.mock('electron', () => ({ app: { getAppPath: () => '/client', commandLine: { getSwitchValue: () => '' } } }))

const pages = {
  'the interface': 'file:///client/public/dist/index.html#/desktop',
  'a foreign page': 'https://example.com/',
}
it.each([
  ['clipboard-sanitized-write', 'the interface', true, true],
  ['clipboard-sanitized-write', 'the interface', false, false],
  ['clipboard-sanitized-write', 'a foreign page', true, false],
  ['clipboard-read', 'the interface', true, true],
  ['clipboard-read', 'the interface', false, false],
  ['clipboard-read', 'a foreign page', true, false],
  ['fullscreen', 'the interface', true, true],
  ['fullscreen', 'the interface', false, true],
  ['openExternal', 'the interface', false, false],
  ['media', 'the interface', true, false],
] as const)('grants %s in %s (its own frame: %s): %s', (permission, page, isMainFrame, granted) =>
  expect(mayUse(permission, isMainFrame, { parent: null, url: pages[page] } as WebFrameMain)).toBe(granted))
