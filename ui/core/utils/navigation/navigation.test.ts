// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { getPreviewFile } from '../../api/files'
import { useMonitorRouteKey } from './useMonitorRouteKey'
import { usePathJump } from './usePathJump'
import { openWebView, previewPdfInside } from './viewers'
import { webAddress } from './web-address'

const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any(.*)*', component: {} }] })
// Vitest moves this call above the imports. The factory may still name the router, because it is
// read only when useRouter is called.
vi.mock('../../router/router', () => ({ useRouter: () => router }))
vi.mock('../../api/files', () => ({ getPreviewFile: vi.fn() }))
beforeEach(() => router.push('/desktop'))

/**
 * The functions that open pages don't return the router's promise, so a test has to poll until the
 * start page is left.
 */
const arrived = () => vi.waitFor(() => expect(router.currentRoute.value.path).not.toBe('/desktop'))

it.each([
  ['http://example.cn/a?b=1', 'http://example.cn/a?b=1'],
  ['HTTPS://example.cn', 'HTTPS://example.cn'],
  ['example.cn/http', 'https://example.cn/http'],
  ['javascript:alert(1)', undefined],
  ['', undefined],
])('reads the address %s as %s', (text, address) => expect(webAddress(text)).toBe(address))

it('hands address and title to a viewer encoded once more than the router does it', async () => {
  openWebView({ url: 'example.cn/?a=1&b=2', title: '公告 100%' })
  await arrived()
  const { path, query } = router.currentRoute.value
  expect(path).toBe('/web-view')
  // The router has undone its own encoding by now, and this undoes the second one. With a single
  // encoding, the bare % in the title would make decodeURIComponent throw.
  expect([query.url, query.title].map(text => decodeURIComponent(String(text)))).toEqual(['https://example.cn/?a=1&b=2', '公告 100%'])
})

it('opens no preview that the service refused', async () => {
  vi.mocked(getPreviewFile).mockResolvedValue({ code: 2001, message: '文件不存在', data: '' })
  await expect(previewPdfInside({ fileId: 1 }, '附件')).rejects.toThrow('文件不存在')
  expect(router.currentRoute.value.path).toBe('/desktop')
})

it('opens no preview over the page that the user has gone to meanwhile', async () => {
  const reply = { code: 0, message: '', data: 'https://example.cn/a.pdf' } as const
  // The user leaves while the first request is under way, so the route differs from the one
  // remembered before it. Later calls get the plain reply.
  vi.mocked(getPreviewFile).mockImplementationOnce(async () => {
    await router.push('/elsewhere')
    return reply
  }).mockResolvedValue(reply)
  await previewPdfInside({ fileId: 1 }, '附件')
  expect(router.currentRoute.value.path).toBe('/elsewhere')
  await previewPdfInside({ fileId: 1 }, '附件')
  await vi.waitFor(() => expect(router.currentRoute.value.path).toBe('/pdf'))
})

it('doesn\'t open a page that is on display already', async () => {
  const push = vi.spyOn(router, 'push')
  usePathJump().toDesktop()
  expect(push).not.toHaveBeenCalled()
  usePathJump().toDownload()
  await arrived()
})

it('loads a kept screen for each record that it is shown with', async () => {
  const loaded: string[] = []
  await router.push('/detail?id=1')
  const screen = effectScope()
  screen.run(() => useMonitorRouteKey('id', id => loaded.push(id)))
  // Loads 1 at once. The other path is ignored, a repeated 1 changes nothing, and an address
  // without an id keeps the last value; only 3 and 4 load again.
  for (const address of ['/other?id=2', '/detail?id=1', '/detail', '/detail?id=3', '/other?id=4', '/detail?id=4']) {
    await router.push(address)
    // Watchers run in a queue, so each address needs its own tick to be seen.
    await nextTick()
  }
  expect(loaded).toEqual(['1', '3', '4'])
  screen.stop()
})
