import { tryOnScopeDispose, until } from '@vueuse/core'
import { usePage } from '@/ui/core/page'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'

/** Sets the title of the tab of the page that calls this, now and later, whatever page is on display by then. */
export function useSetTitle(title?: string) {
  const tags = useTagsViewStore()
  const { path } = usePage()
  let gone = false
  tryOnScopeDispose(() => {
    gone = true
  })

  /** Without a title the tab shows that of its route. */
  async function setTitle(title = '加载中'): Promise<void> {
    if (!tags.views.length) await until(() => tags.views.length > 0).toBe(true)
    const tab = tags.views.find(view => view.path === path)
    if (tab && !gone) tab.title = title || tab.meta.title
  }

  void setTitle(title)
  return { setTitle }
}
