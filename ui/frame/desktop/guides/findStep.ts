import { getApplicationEntState } from '@/ui/core/api/account'
import { useUserStore } from '@/ui/core/stores/user'
import { draftDetail } from '@/ui/enterprise/certification-draft'
import { useEnterpriseHook } from '@/ui/enterprise/useEnterpriseHook'

/**
 * Goes to the step at which the user stands: a certification that was begun counts more than a request to join a
 * company, and supplementing the current company's certification more than both. `joining` runs at the step of joining.
 */
export async function findStep(joining: () => Promise<void>): Promise<void> {
  const user = useUserStore()
  const { suppleType, isMainUser, activeStep, activeSecondStep, entInfo } = useEnterpriseHook()

  if (!user.containEnterprises) {
    const { data: { list } } = await getApplicationEntState()
    if (list.length) {
      activeStep.value = 1
      await joining()
    }
    entInfo.value = (await draftDetail()).data
    const { auditStepStatus } = entInfo.value
    if (auditStepStatus === 0) {
      activeStep.value = 2
      activeSecondStep.value = 1
    } else if (auditStepStatus === 1) {
      activeStep.value = 2
      if (!user.supplementInfo) await user.getEnterpriseInfo()
      activeSecondStep.value = 3
    } else if (auditStepStatus) {
      activeStep.value = activeSecondStep.value = 2
    }
  }
  if (user.supplementInfo) {
    isMainUser.value = (await draftDetail()).data.isMainUser
    suppleType.value = true
    activeStep.value = 3
  }
}
