import { useUserStore } from '@/ui/core/stores/user'
import { useManageVersions } from './useManageVersions'
import { useTagOperate } from './useTagOperate'

/** Back to the desktop, in the personal edition. */
export function leaveCompany(): Promise<unknown> {
  const { isEnterpriseEdition, changePersonVersion } = useManageVersions()
  if (isEnterpriseEdition.value) useTagOperate().otherRemove('/desktop')
  return Promise.allSettled([useUserStore().backIndex(), changePersonVersion()])
}
