import { createGlobalState } from '@vueuse/core'
import { ref, shallowRef } from 'vue'
import type { Certification } from '@/contract/companies/certification'
import { draftDetail } from '@/ui/core/api/companies/certification'
import { dataOf, succeeded } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import { useUserStore } from '@/ui/core/stores/user'

/** Where the user stands on the way to a certified company. The dialog and its steps share it. */
export const useEnterpriseHook = createGlobalState(() => {
  const visible = ref(false)
  const loading = ref(false)
  /** The current company's certification is being supplemented. */
  const suppleType = ref(false)
  /** The user created that company. */
  const isMainUser = ref(false)
  /** 0 the choice of a way, 1 joining a company, 2 certifying a new one, 3 supplementing the current one. */
  const activeStep = ref(0)
  /** Of a new certification: 0 to be filled in, 1 under review, 2 refused, 3 passed. */
  const activeSecondStep = ref(0)
  /** The same of a supplement. */
  const activeThirdStep = ref(0)
  const entInfo = shallowRef<Partial<Certification>>({})

  ownedState(() => {
    reset()
    loading.value = isMainUser.value = false
    entInfo.value = {}
  })

  function reset(): void {
    visible.value = suppleType.value = false
    activeStep.value = activeSecondStep.value = activeThirdStep.value = 0
  }

  /** Learns how far the certification is, or its supplement. */
  async function readState(): Promise<void> {
    entInfo.value = dataOf(await draftDetail()) ?? {}
    const { auditStepStatus, isMainUser: main = false } = entInfo.value
    isMainUser.value = main
    const level = suppleType.value ? activeThirdStep : activeSecondStep
    if (auditStepStatus === 0) {
      level.value = 1
    } else if (auditStepStatus === 1) {
      const user = useUserStore()
      await user.getEnterpriseInfo()
      level.value = suppleType.value && user.supplementInfo ? 0 : 3
    } else if (auditStepStatus) {
      level.value = 2
    }
  }

  /** Reads the state again for a user who asks, below a veil. */
  async function refresh(): Promise<void> {
    loading.value = true
    await readState().catch(() => undefined)
    loading.value = false
  }

  /** Goes to the company's papers once more. The form gets what is stored, which it would wipe if it were saved empty. */
  async function certify(): Promise<void> {
    loading.value = true
    const reply = await draftDetail().catch(() => undefined)
    loading.value = false
    if (!reply || !succeeded(reply)) return
    entInfo.value = reply.data ?? {}
    activeSecondStep.value = 0
    activeStep.value = 2
  }

  return { visible, loading, suppleType, isMainUser, activeStep, activeSecondStep, activeThirdStep, entInfo, reset, readState, refresh, certify }
})
