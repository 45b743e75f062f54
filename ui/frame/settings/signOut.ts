import { useUserStore } from '@/ui/core/stores/user'
import { useTagOperate } from '../useTagOperate'

/** Ends the sign-in together with the pages that it opened. */
export async function signOut(): Promise<void> {
  useTagOperate().otherRemove('/desktop')
  await useUserStore().logout()
}
