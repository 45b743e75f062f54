import { useUserStore } from '@/ui/core/stores/user'
import { useManageVersions } from './useManageVersions'
import { useTagOperate } from './useTagOperate'

let leaving: Promise<unknown> | undefined

/** Back to the desktop, in the personal edition. What the company's pages ask for meanwhile is refused as well, which is no news. */
export function leaveCompany(): void {
  leaving ??= leave().finally(() => { leaving = undefined })
}

function leave(): Promise<unknown> {
  const { isEnterpriseEdition, changePersonVersion } = useManageVersions()
  if (isEnterpriseEdition.value) useTagOperate().otherRemove('/desktop')
  return Promise.allSettled([useUserStore().backIndex(), changePersonVersion()])
}
