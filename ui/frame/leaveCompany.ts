import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { useUserStore } from '@/ui/core/stores/user'
import { useCompanyShown } from './useCompanyShown'
import { useManageVersions } from './useManageVersions'
import { useTagOperate } from './useTagOperate'

/** Back to the desktop, in the personal edition. A user whose only company isn't certified yet is told that this is the reason. */
export function leaveCompany(): Promise<unknown> {
  const { isEnterpriseEdition, changePersonVersion } = useManageVersions()
  if (isEnterpriseEdition.value) {
    const { name, state } = useCompanyShown().value
    if (state) ElMessage.warning(`“${name}”${state}，通过认证后即可使用企业版`)
    useTagOperate().otherRemove('/desktop')
  }
  return Promise.allSettled([useUserStore().backIndex(), changePersonVersion()])
}
