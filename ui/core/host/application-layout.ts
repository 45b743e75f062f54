import type { Edition } from '@/contract/platform/profile'
import { useUserStore } from '../stores/user'

/* How each user has arranged the desktop of an edition. The desktop itself decides on the format. */

const keyOf = (edition: Edition) => `${useUserStore().userId}_APPLICATION_${edition}`

export async function getApplicationIcon(edition: Edition): Promise<{ data: unknown }> {
  return await window.host?.invoke('controller.userData.getJsonValue', { key: keyOf(edition) }) ?? { data: { list: [] } }
}

export async function setApplicationIcon(edition: Edition, value: unknown): Promise<void> {
  await window.host?.invoke('controller.userData.setJsonData', { key: keyOf(edition), value })
}
