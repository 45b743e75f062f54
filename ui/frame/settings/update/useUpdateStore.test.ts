// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { UpdateState } from '@/contract/host'
import { useUpdateStore } from './useUpdateStore'

const { host } = vi.hoisted(() => ({ host: { say: (_text: string) => {} } }))
// The store's listener replaces say, so calling host.say plays a message from the host.
vi.mock('@/ui/core/host/bridge', () => ({ listen: (_event: string, hear: typeof host.say) => { host.say = hear }, quietly: () => {} }))
vi.mock('@/ui/core/api/content', () => ({ getLastVersionInfoQuietly: async () => ({ code: 0, data: { updateStatus: 2, vsInf: {} } }) }))

it('counts the update as arriving while the host tells of it, but not after a failure or a minute of silence', async () => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  const updater = useUpdateStore()
  // Has to finish first, since the store starts listening only once the service has offered a
  // version.
  await updater.check()
  const hear = (status: UpdateState['status']) => host.say(JSON.stringify({ status, desc: '' }))
  hear(1)
  expect(updater.arriving).toBe(false)
  updater.update()
  // The download starts the minute, and the report at 50 seconds starts it anew. At 100 seconds
  // only 50 have passed in silence; ten more complete the minute.
  vi.advanceTimersByTime(50_000)
  hear(3)
  vi.advanceTimersByTime(50_000)
  expect(updater.arriving).toBe(true)
  vi.advanceTimersByTime(10_000)
  expect(updater.arriving).toBe(false)

  // After that minute the dialog can be closed, and opens again when the host reports the next part.
  updater.visible = false
  hear(3)
  expect([updater.arriving, updater.visible]).toEqual([true, true])
  // A failure stops the wait at once, without the minute running out.
  hear(-1)
  expect(updater.arriving).toBe(false)
})
