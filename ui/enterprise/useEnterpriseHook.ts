import { createGlobalState } from '@vueuse/core'
import { ref, shallowRef } from 'vue'
import type { Certification } from '@/contract/companies/certification'
import { draftDetail } from '@/ui/core/api/companies/certification'
import { dataOf, succeeded } from '@/ui/core/request/request'
import { ownedState } from '@/ui/core/stores/owned'
import { useUserStore } from '@/ui/core/stores/user'

/** How far the user has come in joining or certifying a company. The guide's dialog and its steps share this. */
export const useEnterpriseHook = createGlobalState(() => {
  const visible = ref(false)
  const loading = ref(false)
  /** The current company's certification is being supplemented. */
  const suppleType = ref(false)
  /** The user has created the current company. */
  const isMainUser = ref(false)
  /** 0 choosing how to begin, 1 joining a company, 2 certifying a new one, 3 supplementing the current one's certification. */
  const activeStep = ref(0)
  /** Of a new certification: 0 to be filled in, 1 under review, 2 refused, 3 passed. */
  const activeSecondStep = ref(0)
  /** Of a supplement: 0 to be filled in, 1 under review, 2 refused, 3 passed. */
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

  /** Asks the service how far the certification is, or its supplement. */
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

  /** Reads the state again because the user has asked for it, below a loading overlay. */
  async function refresh(): Promise<void> {
    loading.value = true
    await readState().catch(() => undefined)
    loading.value = false
  }

  /** Opens the form for the certification again. It loads what is stored first, since saving an empty form would wipe that. */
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
