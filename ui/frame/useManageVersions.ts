/*
 * Gives access to the edition in use and the means to change it. The values are computed from the
 * user store, so separate callers see the same edition and follow each change.
 */
import { computed } from 'vue'
import type { Edition } from '@/contract/platform/profile'
import { switchVersions } from '@/ui/core/api/account'
import { VERSION_ENT, VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { succeeded } from '@/ui/core/request/request'
import { writeLocal } from '@/ui/core/storage/local'
import { useUserStore } from '@/ui/core/stores/user'

/** The edition that the user works in. */
export function useManageVersions() {
  const user = useUserStore()

  // The service has to agree before the store and local storage take the new edition. A refusal or
  // a failed request rejects and leaves both as they were, which switchEdition counts on when it
  // catches.
  async function changeVersion(edition: Edition): Promise<Edition> {
    // The type is gone at run time, so other values are stopped here before a request is sent.
    if (edition !== VERSION_PERSONAL && edition !== VERSION_ENT) throw new Error('not a version type value')
    if (!succeeded(await switchVersions(edition))) throw new Error('The edition was not changed')
    user.belongVersion = edition
    writeLocal('CUR_VERSIONS', edition)
    return edition
  }

  return {
    changeVersion,
    changePersonVersion: () => changeVersion(VERSION_PERSONAL),
    belongVersion: computed(() => user.belongVersion),
    versionLabel: computed(() => user.belongVersion === VERSION_PERSONAL ? '个人版' : '企业版'),
    isEnterpriseEdition: computed(() => user.belongVersion === VERSION_ENT),
    isPersonalVersion: computed(() => user.belongVersion === VERSION_PERSONAL),
    hasEnterprise: computed(() => user.enterpriseList.length > 0),
    VERSION_PERSONAL,
    VERSION_ENT,
  }
}
