// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useDownload } from '@/ui/core/stores/download'
import DownloadPage from './DownloadPage.vue'

vi.mock('@/ui/core/router/router', () => ({ useRouter: () => ({ currentRoute: { value: { path: '/download', meta: {} } } }) }))

it('asks the host for its downloads when one of them gets further, for a search, and otherwise every ten seconds', async () => {
  vi.useFakeTimers()
  // An empty list is a valid answer for the page, and the mock's call count serves as the measure.
  const invoke = vi.fn(async () => [])
  vi.stubGlobal('host', { invoke })
  const pinia = createPinia()
  const page = mount(DownloadPage, { global: { plugins: [pinia] } })
  const asked = async (after: number) => {
    await vi.advanceTimersByTimeAsync(after)
    return invoke.mock.calls.length
  }
  // Nine seconds bring a single request, so the regular one is still to come.
  expect(await asked(9000)).toBe(1)
  useDownload(pinia).handleCallback([])
  expect(await asked(0)).toBe(2)
  await page.get('button').trigger('click')
  expect(await asked(0)).toBe(3)
  // This completes ten seconds since mounting: the two requests in between haven't put off the
  // regular one.
  expect(await asked(1000)).toBe(4)
})
