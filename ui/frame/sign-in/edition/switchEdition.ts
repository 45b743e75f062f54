import { VERSION_ENT, VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { useRouter } from '@/ui/core/router/router'
import { veil } from '@/ui/core/utils/veil'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import { useManageVersions } from '../../useManageVersions'
import { useTagOperate } from '../../useTagOperate'

/** Asks, then changes to the other edition. Every page but the desktop belongs to the former one and closes. */
export function switchEdition(): void {
  WorkConfirm({
    title: '是否切换',
    message: '切换身份后，已打开的页面将关闭。请确保页面内容已妥善保存。',
    callback: action => action === 'confirm' && void change(),
  })
}

async function change() {
  const { isPersonalVersion, changeVersion } = useManageVersions()
  const lift = veil()
  try {
    await changeVersion(isPersonalVersion.value ? VERSION_ENT : VERSION_PERSONAL)
    useTagOperate().otherRemove('/desktop')
    await useRouter().push('/desktop')
  } catch {
    // The request layer has told the user; everything stays as it was.
  } finally {
    lift()
  }
}
