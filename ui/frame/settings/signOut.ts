import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import { useUserStore } from '@/ui/core/stores/user'

/** Ends the sign-in together with the pages that it opened. */
export async function signOut(): Promise<void> {
  await useTagsViewStore().delOthersViews({ path: '/desktop' })
  await useUserStore().logout()
}
