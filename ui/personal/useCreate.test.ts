// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import { useUserStore } from '@/ui/core/stores/user'
import { useCreate, WIZARD } from './useCreate'

/**
 * Vitest moves `vi.mock` above the imports, so the mocks that its factories use have to be created
 * in `vi.hoisted`.
 */
const { push, giveUpEdits } = vi.hoisted(() => ({ push: vi.fn(), giveUpEdits: vi.fn() }))
vi.mock('@/ui/core/router/router', () => ({ useRouter: () => ({ push, currentRoute: { value: { path: '/desktop' } } }) }))
vi.mock('@/ui/frame/useEditConfirm', () => ({ giveUpEdits }))

setActivePinia(createPinia())

it('starts the wizard afresh for each project, unless the user wants to stay with the open one', async () => {
  const { step, instId, entId, projCode, startWizard } = useCreate()
  const state = () => [step.value, instId.value, entId.value, projCode.value]
  // An open tab of the wizard. The empty list expected below shows that `startWizard` closes it
  // before it navigates.
  useTagsViewStore().views = [{ path: WIZARD } as never]

  giveUpEdits.mockResolvedValue(true)
  expect(await startWizard({ instId: 5, projCode: 'ZB-1' }, { type: 'edit' })).toBe(true)
  expect(push).toHaveBeenLastCalledWith({ path: WIZARD, query: { instId: '5', type: 'edit' } })
  expect([state(), useTagsViewStore().views]).toEqual([[1, 5, undefined, 'ZB-1'], []])

  // A folder chosen in the meantime must survive the refusal, since `startWizard` returns before
  // it reaches `begin`.
  entId.value = 9
  giveUpEdits.mockResolvedValueOnce(false)
  expect(await startWizard()).toBe(false)
  expect(state()).toEqual([1, 5, 9, 'ZB-1'])
  // The single refusal is used up, so the mock answers true again, and without a project the
  // wizard begins at step 0 with nothing kept.
  await startWizard()
  expect(state()).toEqual([0, undefined, undefined, ''])
})

it('forgets the project when the user signs out, but leaves the open wizard on its step', async () => {
  const user = useUserStore()
  const { step, instId, projCode, startWizard } = useCreate()
  user.token = 'mine'
  // The mock still answers true from the test before. A project without `entId` begins at step 1,
  // the step that has to remain after the token is cleared.
  await startWizard({ instId: 5, projCode: 'ZB-1' })
  user.token = ''
  expect([step.value, instId.value, projCode.value]).toEqual([1, undefined, ''])
})
