import { getApplicationEntState } from '@/ui/core/api/account'
import { dataOf } from '@/ui/core/request/request'
import { useUserStore } from '@/ui/core/stores/user'
import { useEnterpriseHook } from '@/ui/enterprise/useEnterpriseHook'

/**
 * Opens the certification guide at the step that the user has come to: a certification that was begun counts more than
 * a request to join a company, and supplementing the current company's certification more than both. `joining` runs at
 * the step of joining.
 */
export async function findStep(joining: () => Promise<void>): Promise<void> {
  const user = useUserStore()
  const { suppleType, isMainUser, activeStep, entInfo, readState } = useEnterpriseHook()

  if (!user.containEnterprises) {
    const list = dataOf(await getApplicationEntState())?.list
    if (list?.length) {
      activeStep.value = 1
      await joining()
    }
    await readState()
    // A newly accepted member gets the company's certification from the service, too, though somebody else has applied for it.
    const isOwn = isMainUser.value || list?.[0]?.stepStatus !== 2
    if (isOwn && typeof entInfo.value.auditStepStatus === 'number') activeStep.value = 2
  }
  if (user.supplementInfo) {
    suppleType.value = true
    await readState()
    activeStep.value = 3
  }
}
