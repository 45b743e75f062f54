// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useUserStore } from '../stores/user'
import { handleDownload } from '../utils/handleDownload'
import { getApplicationIcon, setApplicationIcon } from './application-layout'
import { listen } from './bridge'
import { addSearchKeywords, getSearchHistory } from './search-words'
import { getOperatingSystem } from './window'

// Stands in for the router, which these tests don't need.
vi.mock('../router/router', () => ({}))

beforeEach(() => {
  setActivePinia(createPinia())
  // This id begins the storage keys, as in `7_APPLICATION_2`.
  useUserStore().userInfo = { userId: 7 }
})
// Takes the stubbed host away again, so that no later test finds one by accident.
afterEach(() => vi.unstubAllGlobals())

const word = { word: '滨江', id: 1 }

// Nothing stubs `host` here, so the helpers fall back to their own empty answers instead of
// throwing.
it('has no search words and no layout in a browser, which has no host', async () => {
  await addSearchKeywords('bid', word)
  expect(await getSearchHistory('bid')).toMatchObject({ data: [] })
  expect(await getApplicationIcon(2)).toEqual({ data: { list: [] } })
  expect(await getOperatingSystem()).toBe('web')
})

it('keeps the search words and the desktop\'s layout of each user apart, and hears each event once', async () => {
  // Holds the three methods that the helpers call, and records their arguments.
  const host = { invoke: vi.fn(async () => 'done'), on: vi.fn(), removeAllListeners: vi.fn() }
  vi.stubGlobal('host', host)
  await addSearchKeywords('bid', word)
  await setApplicationIcon(2, [['memo']])
  // The exact list also shows that nothing else was sent to the host.
  expect(host.invoke.mock.calls).toEqual([
    ['controller.userData.addSearchKeywords', { key: '7_SEARCH_HISTORY_bid', value: word }],
    ['controller.userData.setJsonData', { key: '7_APPLICATION_2', value: [['memo']] }],
  ])
  listen('app.updater', () => {})
  // In the other order the listener just added would be removed as well.
  expect(host.removeAllListeners).toHaveBeenCalledBefore(host.on)
})

it('leaves the download of web addresses to the host, with the name of the file', () => {
  const invoke = vi.fn(async () => undefined)
  // `invoke` is enough, since a download starts without listening for events.
  vi.stubGlobal('host', { invoke })
  handleDownload('https://example.com/9f3a', '招标文件.pdf')
  // Checked without waiting, so `handleDownload` has to call the host synchronously.
  expect(invoke.mock.calls).toEqual([['controller.download.createTask', { url: 'https://example.com/9f3a', fileName: '招标文件.pdf' }]])
})
