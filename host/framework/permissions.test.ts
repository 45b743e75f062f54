import { expect, it, vi } from 'vitest'
import { mayUse } from './permissions'

vi.mock('electron', () => ({ app: { getAppPath: () => '/client', commandLine: { getSwitchValue: () => '' } } }))

const page = { requestingUrl: 'file:///client/public/dist/index.html#/desktop', isMainFrame: true }
const frame = { requestingUrl: 'https://example.com/', isMainFrame: false }
it.each([
  ['clipboard-sanitized-write', page, true],
  ['clipboard-sanitized-write', frame, false],
  ['clipboard-sanitized-write', { ...frame, isMainFrame: true }, false],
  ['fullscreen', page, true],
  ['fullscreen', frame, true],
  ['openExternal', frame, false],
  ['media', page, false],
])('grants %s to %j: %s', (permission, asker, granted) => expect(mayUse(permission, asker)).toBe(granted))
