import { defineStore } from 'pinia'
import { markRaw, ref } from 'vue'
import type { LocationQuery, RouteMeta, RouteParamsGeneric, RouteRecordNormalized } from 'vue-router'
import { isEditMap } from './edit-marks'
import { ownedState } from './owned'

interface Route {
  path: string
  fullPath: string
  query: LocationQuery
  params: RouteParamsGeneric
  hash: string
  meta: RouteMeta
  matched: RouteRecordNormalized[]
}

/** An open tab. `name` is the one that its screen goes by, not the router's. */
export interface View extends Route {
  name?: string
  title?: string
  icon: string
  /** The later a tab was last shown, the higher. */
  queue: number
}

type Place = Pick<View, 'path'>

const MOST = 20
const HOME = '/desktop'

let queue = 0

export const useTagsViewStore = defineStore('tags-view', () => {
  const views = ref<View[]>([])
  ownedState(resetState)

  const find = ({ path }: Place) => views.value.find(view => view.path === path)

  /** Opens a tab for the route, or shows the route in the tab that its path has already. */
  function addView(route: Route): void {
    if (route.path === '/lock') return
    const { path, meta } = route
    const address = path === HOME
      ? { fullPath: HOME, query: {}, params: {}, hash: '' }
      : { fullPath: route.fullPath, query: route.query, params: route.params, hash: route.hash }
    const open = find(route)
    if (open) {
      Object.assign(open, address, { queue: queue++ })
      return
    }
    if (views.value.length >= MOST) dropOldest()
    const icon = route.matched.at(-1)?.meta.icon ?? route.matched[0]?.meta.icon ?? 'default'
    views.value.push({ path, meta, ...address, name: meta.name, matched: markRaw([...route.matched]), title: meta.title, icon, queue: queue++ })
  }

  /** Closes the tab that was not shown for longest, but never the one on display. One with unsaved edits goes only if all others have some. */
  function dropOldest() {
    const byAge = views.value.toSorted((one, other) => one.queue - other.queue).slice(0, -1).filter(view => view.path !== HOME)
    const oldest = byAge.find(view => !isEditMap.has(view.path)) ?? byAge[0]
    views.value = views.value.filter(view => view !== oldest)
  }

  function updateView(view: Place): void {
    const open = find(view)
    if (open) open.queue = queue++
  }

  async function delView({ path }: Place): Promise<View[]> {
    views.value = views.value.filter(view => view.path !== path)
    return [...views.value]
  }

  async function delOthersViews({ path }: Place): Promise<View[]> {
    views.value = views.value.filter(view => view.path === path || view.path === HOME || view.meta.affix)
    return [...views.value]
  }

  function resetState(): void {
    views.value = []
    isEditMap.clear()
  }

  return { views, addView, updateView, delView, delOthersViews, resetState }
})
