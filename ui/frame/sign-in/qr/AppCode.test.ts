// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import AppCode from './AppCode.vue'

/**
 * Created in a hoisted block because the mock factories below are lifted above ordinary constants.
 */
const { loginByQrcode, getQrcodeByDeviceId } = vi.hoisted(() => ({ loginByQrcode: vi.fn(), getQrcodeByDeviceId: vi.fn() }))
/**
 * Reactive, so that a change of loading reaches the mounted component.
 */
const user = reactive({ loginByQrcode, loading: true })
vi.mock('@/ui/core/stores/user', () => ({ useUserStore: () => user }))
vi.mock('@/ui/core/api/account', () => ({ getQrcodeByDeviceId }))
vi.mock('qrcode', () => ({ toDataURL: async (text: string) => `data:,${text}` }))

beforeEach(() => {
  vi.useFakeTimers()
  // A reset also drops answers that the previous test queued but didn't use up.
  loginByQrcode.mockReset()
  user.loading = true
  getQrcodeByDeviceId.mockReset().mockResolvedValue({ data: { qrToken: 'token' } })
})

const answer = (qrStatus: number) => ({ data: { qrStatus } })

// Each row gives the statuses in order, the number of requests expected and the text shown.
// Statuses 1 and 2 keep the asking going, while 0 and 3 end it.
it.each([
  ['nobody scans within a minute', [1], 61, '二维码已过期'],
  ['is scanned, but never confirmed', [1, 2], 61, '二维码已过期'],
  ['the service gave up after a scan', [2, 0], 2, '二维码已过期'],
  ['was confirmed', [1, 2, 1, 3], 4, '扫描成功'],
])('stops asking about a code that %s', async (_, states, asked, shown) => {
  for (const state of states) loginByQrcode.mockResolvedValueOnce(answer(state))
  // The last status repeats for good, so [1, 2] is answered with 1, 2, 2, 2 and so on.
  loginByQrcode.mockResolvedValue(answer(states.at(-1)!))
  const wrapper = mount(AppCode)
  // Runs well past the minute, so that requests beyond the expected number would be counted.
  await vi.advanceTimersByTimeAsync(90_000)
  expect(loginByQrcode).toHaveBeenCalledTimes(asked)
  expect(wrapper.text()).toContain(shown)
  user.loading = false
  await vi.advanceTimersByTimeAsync(0)
  expect(wrapper.text()).toContain('二维码已过期')
})

it('makes another code on a click, and asks no more once the user has gone elsewhere', async () => {
  loginByQrcode.mockResolvedValueOnce(answer(0)).mockResolvedValue(answer(1))
  const wrapper = mount(AppCode)
  await vi.advanceTimersByTimeAsync(0)
  await wrapper.get('button').trigger('click')
  await vi.advanceTimersByTimeAsync(1500)
  const [[first], [second]] = getQrcodeByDeviceId.mock.calls
  expect(first.deviceId).toMatch(/^[A-Za-z0-9]{24}$/)
  expect(second.deviceId).not.toBe(first.deviceId)
  // The first code takes one request, answered with 0; the second takes two within 1.5 seconds.
  expect(loginByQrcode).toHaveBeenCalledTimes(3)
  wrapper.unmount()
  await vi.advanceTimersByTimeAsync(5000)
  expect(loginByQrcode).toHaveBeenCalledTimes(3)
})
