import type { RouteComponent } from 'vue-router'

declare module 'vue-router' {
  interface RouteMeta extends Flags {
    /** The name that tabs and column settings go by. Two screens may share one; the router's own names are the paths. */
    name?: string
    title?: string
    /** The tab stays open when all others are closed. */
    affix?: boolean
  }
}

/** How the frame shows and keeps a screen. */
type Flags = {
  icon?: string
  isNoSidebar?: true
  needTools?: false
  needRouteTag?: false
  /** Starts anew at each showing. Other pages stay as they were left while their tab is open. */
  fresh?: true
  /** The query key that names the record on the page. For another record the page starts anew, so that nothing typed for the first moves over. */
  record?: string
  /** An address that names no record leads to the page as it is, with the record that it shows. */
  keepsRecord?: true
}

type Loader = () => Promise<{ default: RouteComponent }>

interface Screen {
  path: string
  meta: Flags & { name: string, title?: string }
  component: Loader
}

/** Screens that share the start of their address, a sidebar and a tab icon. Several areas may have some in one group. */
export const groups = {
  '/app-store': {},
  '/team': { name: 'Team', icon: 'enterprise-center' },
  '/enterprise': { name: 'Enterprise', icon: 'enterprise-center' },
  '/national-bid': { name: 'NationalBid', icon: 'national-bidding-information' },
  '/headlines': { name: 'Setting', icon: 'headlines-tab' },
  // Footprints and collections. "/" itself leads to the desktop.
  '/': {},
  '/dev': {},
  '/resource': { name: 'Resource', icon: 'resource-library-tab' },
  '/workbench': { name: 'Workbench', icon: 'bid-workbench-tab' },
  '/person-workbench': { name: 'Workbench', icon: 'bid-workbench-tab' },
  '/main': {},
}

export type Group = keyof typeof groups

/** What an area's `routes.ts` gives the router. */
export type Routes = { [group in Group]?: Screen[] }

/** A path without a slash in front continues that of the group. */
export function screen(path: string, name: string, title: string | undefined, component: Loader, flags: Flags = {}): Screen {
  return { path, component, meta: { name, title, ...flags } }
}
