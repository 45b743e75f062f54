import { until } from '@vueuse/core'
import type { RouteLocationRaw } from 'vue-router'
import { usePage } from '@/ui/core/page'
import { useRouter } from '@/ui/core/router/router'
import { useTagOperate } from '@/ui/frame/useTagOperate'

/** Leaves a page whose work is done: its tab closes, and "后退" doesn't lead back to it. */
export function useLeaving() {
  const { path, shown } = usePage()
  const { tabRemove } = useTagOperate()

  return async function leaveFor(target: RouteLocationRaw): Promise<void> {
    // If the user has gone to another tab meanwhile, the next page opens when they come back.
    await until(shown).toBe(true)
    await useRouter().replace(target)
    tabRemove(path)
  }
}
