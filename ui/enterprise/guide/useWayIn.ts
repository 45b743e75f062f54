import { VERSION_ENT } from '@/ui/core/constants/editions'
import { useUserStore } from '@/ui/core/stores/user'
import { askToSwitch } from '@/ui/frame/askToSwitch'
import { useManageVersions } from '@/ui/frame/useManageVersions'
import { useTagOperate } from '@/ui/frame/useTagOperate'
import { makeCurrent } from '../centre/enterCompany'

/** Leaves the guide for a company and makes it the current one, so that projects started from then on belong to it. */
export function useWayIn() {
  const user = useUserStore()
  const { changeVersion } = useManageVersions()
  const { views, otherRemove } = useTagOperate()

  /** Answers whether the user belongs to a company of this name. */
  async function enter(name?: string): Promise<boolean> {
    const companies = await user.getEnterpriseInfo()
    const inForce = companies.filter(({ auditStepStatus }) => auditStepStatus === 1)
    // The application may spell the name differently: the user's only certified company is then taken for it.
    const company = companies.find(({ enterpriseName }) => enterpriseName === name) ?? (inForce.length === 1 ? inForce[0] : undefined)
    if (!company) return false
    await makeCurrent(company)
    await changeVersion(VERSION_ENT)
    otherRemove('/desktop')
    return true
  }

  function askWhereOpen(go: () => void): void {
    if (views.value.some(({ path }) => path !== '/desktop')) askToSwitch(go)
    else go()
  }

  return { enter, askWhereOpen }
}
