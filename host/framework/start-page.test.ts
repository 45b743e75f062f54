import { expect, it, vi } from 'vitest'
import { asBrowserWrites } from './start-page'

vi.mock('electron', () => ({ app: { getAppPath: () => '/client', commandLine: { getSwitchValue: () => '' } } }))

it.each([
  ['file:///c:/client/index.html', 'file:///C:/client/index.html'],
  ['file:///client/c:/index.html', 'file:///client/c:/index.html'],
])('writes the address %s as the browser does: %s', (started, shown) => expect(asBrowserWrites(started)).toBe(shown))
