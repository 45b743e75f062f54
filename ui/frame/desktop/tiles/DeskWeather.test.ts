// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { comebacks } from '@/ui/core/page'
import DeskWeather from './DeskWeather.vue'
import { liveWeather } from './live-weather'

vi.mock('./live-weather')
vi.mock('@/ui/core/router/router', () => ({ useRouter: () => ({ currentRoute: { value: { path: '/desktop', meta: {} } } }) }))

// Fake timers must run before the card is mounted, so that its reckoning of time follows the steps
// below.
it('shows the present weather to a user who comes back after an hour', async () => {
  vi.useFakeTimers()
  const tell = (temperature: number) => vi.mocked(liveWeather).mockResolvedValue({ city: '杭州市', weather: '晴', temperature })
  tell(3)
  const card = mount(DeskWeather)
  // The first return comes after 30 minutes and still shows 3, though 5 is on offer. The second
  // comes 70 minutes after mounting and shows 8.
  for (const [minutes, temperature, shown] of [[30, 5, 3], [40, 8, 8]] as const) {
    tell(temperature)
    await vi.advanceTimersByTimeAsync(minutes * 60_000)
    comebacks.value++
    // Advancing by nothing lets pending promises settle before the text is read.
    await vi.advanceTimersByTimeAsync(0)
    expect(card.text()).toContain(`${shown}℃`)
  }
})
