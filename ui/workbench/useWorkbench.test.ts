// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useUserStore } from '@/ui/core/stores/user'
import { useWorkbench } from './useWorkbench'

/**
 * One mock for each edition's service shows which of the two was asked.
 */
const { enterprise, personal } = vi.hoisted(() => ({ enterprise: vi.fn(), personal: vi.fn() }))
vi.mock('@/ui/core/router/router', () => ({}))
vi.mock('@/ui/core/api/bid-flow/starting', () => ({ getBidList: enterprise }))
vi.mock('@/ui/core/api/personal/starting', () => ({ getBidList: personal }))

// Stores used outside a component need an active Pinia first.
setActivePinia(createPinia())

it('counts the collected projects of the edition in use, and keeps the last number after a failure', async () => {
  const user = useUserStore()
  user.$patch({ token: 'in', userInfo: { userId: 1 }, belongVersion: 2 })
  const { pendingProjectNum, updateCollectProj } = useWorkbench()
  // The total comes as the string "4" and must end up as a number. The second call fails, so the 4
  // expected below is the one kept from the first.
  enterprise.mockResolvedValueOnce({ code: 0, data: { total: '4' } }).mockRejectedValueOnce(new Error('refused'))
  await updateCollectProj()
  await updateCollectProj()
  expect([pendingProjectNum.value, enterprise.mock.lastCall]).toEqual([4, [{ listType: 1 }]])

  user.belongVersion = 1
  // Nothing is awaited here: the change of edition alone must reset the number at once.
  expect(pendingProjectNum.value).toBe(0)
  personal.mockResolvedValue({ code: 0, data: { total: 2 } })
  await updateCollectProj()
  expect(pendingProjectNum.value).toBe(2)
})
