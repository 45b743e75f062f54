import { storeToRefs } from 'pinia'
import type { RouteLocationNormalized } from 'vue-router'
import { useRouter } from '@/ui/core/router/router'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'

/** What screens do with the open tabs. Nothing here asks about unsaved edits. */
export function useTagOperate() {
  const tags = useTagsViewStore()
  const router = useRouter()

  /** Closes the tab and drops its page; whoever closes the page on display may go on to another screen at once. */
  function tabRemove(path: string): void {
    if (!tags.views.some(view => view.path === path)) return
    void tags.delView({ path })
    if (path === router.currentRoute.value.path) void router.push(tags.views.at(-1)?.fullPath ?? '/desktop')
  }

  /** Closes all tabs but this one, the desktop and pinned ones. */
  function otherRemove(path: string): void {
    void tags.delOthersViews({ path })
  }

  /** Only pages inside the frame have tabs. */
  function addTags(route: RouteLocationNormalized): void {
    if (route.meta.name && route.matched.length > 1) tags.addView(route)
  }

  return { tabRemove, otherRemove, addTags, views: storeToRefs(tags).views }
}
