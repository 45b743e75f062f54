// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { away } from '@/ui/core/page'
import { useComeback } from './useComeback'

it('lets the page change only once the mouse rests and no button is held down', async () => {
  vi.useFakeTimers()
  const { handRests } = effectScope().run(useComeback)!
  const happen = (...types: string[]) => types.forEach(type => window.dispatchEvent(new Event(type)))
  const after = vi.fn()
  happen('mousemove')
  void handRests().then(after)
  // The move at 250 ms restarts the 300 ms of rest, which end at 550; by then the press of 500
  // holds the promise back until its release at 1400. The release itself takes effect a timer
  // later, hence the one millisecond more.
  for (const [milliseconds, ...events] of [[250, 'mousemove'], [250, 'pointerdown'], [900, 'pointerup']] as const) {
    await vi.advanceTimersByTimeAsync(milliseconds)
    expect(after).not.toHaveBeenCalled()
    happen(...events)
  }
  await vi.advanceTimersByTimeAsync(1)
  expect(after).toHaveBeenCalledTimes(1)

  happen('pointerdown')
  away.value = true
  await handRests().then(after)
  expect(after).toHaveBeenCalledTimes(2)
})
