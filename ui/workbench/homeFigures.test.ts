// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useUserStore } from '@/ui/core/stores/user'
import { homeFigures } from './homeFigures'

vi.mock('@/ui/core/router/router', () => ({}))

// The store is used outside a component, so a Pinia instance must be active first.
setActivePinia(createPinia())

it('doesn\'t show the figures of one company or edition in the next one', async () => {
  const user = useUserStore()
  user.$patch({ token: 'in', userInfo: { userId: 1 }, enterpriseInfo: { entId: 1 }, belongVersion: 2 })
  const answer = (total: number | null) => Promise.resolve({ code: 0, message: '', data: total === null ? null! : { total } })
  const ask = vi.fn(() => answer(4))
  const { statisticalData, figure, initStatisticalData } = homeFigures(ask)()
  await initStatisticalData()
  // Only the next answer has no data. That counts as a failure: the old total stays stored, but
  // the figure is shown as "-".
  ask.mockImplementationOnce(() => answer(null))
  await initStatisticalData()
  expect([statisticalData.value, figure('total')]).toEqual([{ total: 4 }, '-'])

  for (const change of [() => { user.enterpriseInfo = { entId: 2 } }, () => { user.belongVersion = 1 }]) {
    await initStatisticalData()
    // The owner changes while this request is still running. Its late answer must be dropped
    // without counting as a failure, hence 0 and not "-".
    const late = initStatisticalData()
    change()
    await late
    expect([statisticalData.value, figure('total')]).toEqual([{}, 0])
  }
})
