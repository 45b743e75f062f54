import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { RouteLocationNormalizedLoaded } from 'vue-router'

export interface AdminView extends Pick<RouteLocationNormalizedLoaded, 'path' | 'fullPath' | 'name' | 'meta' | 'query' | 'params'> {
  title: string
  /** The higher, the later the page was opened or brought forward. */
  queue: number
}

type Place = Pick<AdminView, 'path'>

const MOST = 20
let queue = 0

export const isAffix = ({ meta }: Pick<AdminView, 'meta'>): boolean => Boolean(meta.affix)

/** The open pages of the admin kit's main area. */
export const useAdminTagsView = defineStore('admin-tags-view', () => {
  const views = ref<AdminView[]>([])
  /** Path of the page that is being made anew, whose old screen isn't kept. */
  const refreshed = ref('')
  /** The menu's titles win over the routes' own. */
  const permissionList = ref<{ path: string, title: string }[]>([])

  function addView({ path, fullPath, name, meta, query, params }: RouteLocationNormalizedLoaded) {
    if (views.value.some(view => view.path === path)) return
    if (views.value.length >= MOST) {
      const latest = Math.max(...views.value.map(view => view.queue))
      views.value = views.value.filter(view => view.queue !== latest)
    }
    const title = permissionList.value.find(entry => entry.path === path)?.title ?? String(meta.title ?? '')
    views.value.push({ path, fullPath, name, meta: { ...meta }, query: { ...query }, params: { ...params }, title, queue: queue++ })
  }

  function updateView({ path }: Place) {
    const view = views.value.find(view => view.path === path)
    if (view) view.queue = queue++
  }

  function delView({ path }: Place) {
    views.value = views.value.filter(view => view.path !== path)
  }

  function delOthersViews({ path }: Place) {
    views.value = views.value.filter(view => view.path === path || isAffix(view))
  }

  function resetState() {
    views.value = []
  }

  return { views, refreshed, permissionList, addView, updateView, delView, delOthersViews, resetState }
})
