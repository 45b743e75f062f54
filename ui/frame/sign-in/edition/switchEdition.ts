import { VERSION_ENT, VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { useRouter } from '@/ui/core/router/router'
import { veil } from '@/ui/core/utils/veil'
import { askToSwitch } from '../../askToSwitch'
import { useManageVersions } from '../../useManageVersions'
import { useTagOperate } from '../../useTagOperate'

/** Asks, then changes to the other edition. */
export const switchEdition = () => askToSwitch(change)

async function change() {
  const { isPersonalVersion, changeVersion } = useManageVersions()
  const lift = veil()
  try {
    await changeVersion(isPersonalVersion.value ? VERSION_ENT : VERSION_PERSONAL)
    useTagOperate().otherRemove('/desktop')
    // "Back" must not lead to the page that was open in the other edition.
    await useRouter().replace('/desktop')
  } catch {
    // The request layer has told the user; everything stays as it was.
  } finally {
    lift()
  }
}
