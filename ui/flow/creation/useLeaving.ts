import { until } from '@vueuse/core'
import type { RouteLocationRaw } from 'vue-router'
import { usePage } from '@/ui/core/page'
import { useRouter } from '@/ui/core/router/router'
import { useTagOperate } from '@/ui/frame/useTagOperate'

/** Goes on from a page whose work is done: its tab closes, and "后退" doesn't lead to it. */
export function useLeaving() {
  const { path, shown } = usePage()
  const { tabRemove } = useTagOperate()

  return async function leaveFor(target: RouteLocationRaw): Promise<void> {
    // Who has gone to another tab meanwhile sees on return what came of it.
    await until(shown).toBe(true)
    await useRouter().replace(target)
    tabRemove(path)
  }
}
