import type { Edition } from '@/contract/platform/profile'
import { switchVersions } from '@/ui/core/api/account'
import { VERSION_ENT, VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { succeeded } from '@/ui/core/request/request'
import { writeLocal } from '@/ui/core/storage/local'
import { useUserStore } from '@/ui/core/stores/user'

export function useManageVersions() {
  async function changeVersion(edition: Edition): Promise<Edition> {
    if (edition !== VERSION_PERSONAL && edition !== VERSION_ENT) throw new Error('not a version type value')
    if (!succeeded(await switchVersions(edition))) throw new Error('The edition was not changed')
    useUserStore().belongVersion = edition
    writeLocal('CUR_VERSIONS', edition)
    return edition
  }

  return { changeVersion, changePersonVersion: () => changeVersion(VERSION_PERSONAL) }
}
