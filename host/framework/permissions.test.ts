/*
 * Checks who is granted which permission, as a table of permission, asking page, whether it fills
 * the window, and the expected answer. The decision rests on two addresses, that of the window's
 * top frame and that of the asking page, so each case builds both.
 */
import type { WebFrameMain } from 'electron'
import { expect, it, vi } from 'vitest'
import { mayUse } from './permissions'

vi.mock('electron', () => ({ app: { getAppPath: () => '/client', commandLine: { getSwitchValue: () => '' } } }))

/**
 * The part from "#" on doesn't count when the interface is recognised. The last address shows why
 * a server's origin is compared together with the slash after it.
 */
const pages = {
  'the interface': 'file:///client/public/dist/index.html#/desktop',
  'a foreign page': 'https://example.com/',
  'a document server': 'http://127.0.0.1:8170/editor.html',
  'a server whose address only begins like the document server\'s': 'http://127.0.0.1:8170.example.com/editor.html',
}
// A document server has its rights only inside a frame: filling the whole window, it is neither
// the interface nor an embedded editor.
it.each([
  ['clipboard-sanitized-write', 'the interface', true, true],
  ['clipboard-sanitized-write', 'a foreign page', false, false],
  ['clipboard-sanitized-write', 'a foreign page', true, false],
  ['clipboard-sanitized-write', 'a document server', false, true],
  ['clipboard-read', 'the interface', true, true],
  ['clipboard-read', 'a foreign page', false, false],
  ['clipboard-read', 'a foreign page', true, false],
  ['clipboard-read', 'a document server', false, true],
  ['clipboard-read', 'a document server', true, false],
  ['clipboard-read', 'a server whose address only begins like the document server\'s', false, false],
  ['fullscreen', 'the interface', true, true],
  ['fullscreen', 'a foreign page', false, true],
  ['openExternal', 'a document server', false, false],
  ['media', 'the interface', true, false],
] as const)('the permission %s for %s (which fills the whole window: %s) is granted: %s', (permission, page, isMainFrame, granted) => {
  // A framed page has the interface above it, while a page that fills the window is the top frame
  // itself.
  const top = { parent: null, url: pages[isMainFrame ? page : 'the interface'] } as WebFrameMain
  expect(mayUse(permission, { isMainFrame, requestingUrl: pages[page] }, top)).toBe(granted)
})
