// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { useUserStore } from '@/ui/core/stores/user'
import { useEnterpriseHook } from '@/ui/enterprise/useEnterpriseHook'
import { findStep } from './findStep'

vi.mock('@/ui/core/router/router', () => ({}))
/**
 * Neither `null` nor `undefined` is a number, so both mean that no certification was begun, while
 * 0 is the status of one that was.
 */
const answers = vi.hoisted(() => ({ applications: [] as object[], auditStepStatus: null as number | null | undefined, companies: [] as object[] }))
vi.mock('@/ui/core/api/account', () => ({
  getApplicationEntState: async () => ({ code: 0, data: { list: answers.applications } }),
  getEnterpriseListByCurUser: async () => ({ code: 0, data: answers.companies }),
}))
vi.mock('@/ui/core/api/roles', () => ({ getUserRole: async () => ({ code: 0, data: {} }) }))
vi.mock('@/ui/core/api/companies/certification', () => ({ draftDetail: async () => ({ code: 0, data: { auditStepStatus: answers.auditStepStatus, isMainUser: true } }) }))

setActivePinia(createPinia())
const { activeStep, activeSecondStep, reset } = useEnterpriseHook()
beforeEach(() => {
  setActivePinia(createPinia())
  // The hook's refs are taken once above and shared by the tests, so a new store alone would not
  // bring the steps back to the start.
  reset()
})

const complete = { enterpriseName: '鹿溪建工', needReplenishment: false, dftStatus: 1 }
const lacking = { ...complete, needReplenishment: true }

// The expected pair is the main step, then the step within it: statuses 0, 2 and 1 lead to second
// steps 1, 2 and 3. In the third row `joining` still runs once, since the request to join is
// handled before the certification moves the guide from 1 to 2. The last two rows differ in
// `needReplenishment` alone, which decides between steps 2 and 3.
it.each([
  ['nothing was begun', [], null, [], [0, 0], 0],
  ['a request to join', [{}], undefined, [], [1, 0], 1],
  ['a certification under review, which counts more than a request to join', [{}], 0, [], [2, 1], 1],
  ['a refused certification', [], 2, [], [2, 2], 0],
  ['a passed certification', [], 1, [complete], [2, 3], 0],
  ['a passed certification that has to be supplemented', [], 1, [lacking], [3, 3], 0],
])('opens the certification guide at the right step for a user without a company: %s', async (_, applications, auditStepStatus, companies, steps, joined) => {
  Object.assign(answers, { applications, auditStepStatus, companies })
  const joining = vi.fn(async () => {})
  await findStep(joining)
  expect([activeStep.value, activeSecondStep.value]).toEqual(steps)
  expect(joining).toHaveBeenCalledTimes(joined)
})

it('opens the certification guide at its first step for a member whose company has nothing to supplement', async () => {
  useUserStore().enterpriseInfo = { enterpriseName: '鹿溪建工' }
  // This request would lead to step 1 if `findStep` asked for it, but with a company at hand it
  // skips that branch.
  answers.applications = [{}]
  await findStep(async () => {})
  expect(activeStep.value).toBe(0)
})
