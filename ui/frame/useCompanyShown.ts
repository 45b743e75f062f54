import { computed } from 'vue'
import type { CertificationStep } from '@/contract/companies/companies'
import { useUserStore } from '@/ui/core/stores/user'

/** The company that the enterprise edition is for. Without a certified one, it is the one that is still to be certified, with how far that has come. */
export function useCompanyShown() {
  const user = useUserStore()
  return computed(() => {
    if (user.containEnterprises || !user.uncertified) return { name: user.enterpriseName, state: '' }
    const { enterpriseName, auditStepStatus } = user.uncertified
    return { name: enterpriseName, state: stateOf(auditStepStatus) }
  })
}

function stateOf(step: CertificationStep): string {
  if (step === null) return '未认证'
  return step === 0 ? '认证审核中' : '认证未通过'
}
