import { until } from '@vueuse/core'
import { useRouter } from '@/ui/core/router/router'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'

/** Names the tab of the page that takes the hook, now and later, whatever page is on display by then. */
export function useSetTitle(title?: string) {
  const tags = useTagsViewStore()
  const { path } = useRouter().currentRoute.value

  async function setTitle(title = '加载中'): Promise<void> {
    if (!tags.views.length) await until(() => tags.views.length > 0).toBe(true)
    const tab = tags.views.find(view => view.path === path)
    if (tab) tab.title = title
  }

  void setTitle(title)
  return { setTitle }
}
