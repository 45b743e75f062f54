import { expect, it, vi } from 'vitest'
import { asBrowserWrites } from './start-page'

vi.mock('electron', () => ({ app: { getAppPath: () => '/client', commandLine: { getSwitchValue: () => '' } } }))

it.each([
  ['file:///c:/client/index.html', 'file:///C:/client/index.html'],
  ['file:///client/c:/index.html', 'file:///client/c:/index.html'],
])('knows %s as %s', (started, shown) => expect(asBrowserWrites(started)).toBe(shown))
