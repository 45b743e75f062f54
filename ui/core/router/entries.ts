import type { RouteComponent, RouteRecordRaw } from 'vue-router'

declare module 'vue-router' {
  interface RouteMeta extends Flags {
    /** The name that tabs, kept pages and column settings go by. Two screens may share one; the router's own names are the paths. */
    name?: string
    title?: string
    /** A tab that closing the others leaves open. */
    affix?: boolean
  }
}

/** What the frame shows around a screen. */
type Flags = {
  icon?: string
  isNoSidebar?: true
  needTools?: false
  needRouteTag?: false
  /** The query key that says whose page this is. For another one the page starts anew, so that nothing typed for the first moves over. */
  record?: string
}

type Loader = () => Promise<{ default: RouteComponent }>

interface Screen {
  path: string
  meta: Flags & { name: string, title?: string }
  component: Loader
}

export const frame: Loader = () => import('../framed')

/** Stands in for a screen that isn't built yet. */
export const unbuilt: Loader = () => import('@/ui/frame/Unbuilt.vue')

/** A path without a slash in front continues that of the group. */
export function screen(path: string, name: string, title: string | undefined, component: Loader, flags: Flags = {}): Screen {
  return { path, component, meta: { name, title, ...flags } }
}

export function group(path: string, meta: { name?: string, icon?: string }, screens: Screen[]): RouteRecordRaw {
  return { path, component: frame, meta, children: screens.map(each => ({ ...each, name: fullPath(path, each.path) })) }
}

function fullPath(group: string, path: string): string {
  if (path.startsWith('/')) return path
  return path ? `${group}/${path}` : group
}
