/*
 * Joins the screens of all areas into the route table for the frame. Each group becomes a parent
 * route that loads the frame's layout, and its children are the screens that the areas list under
 * that group. Addresses that match nothing go to `/404`.
 */
import type { RouteRecordRaw } from 'vue-router'
import { groups, type Group } from '@/ui/core/router/entries'
import { routes as dev } from '@/ui/dev/routes'
import { routes as documents } from '@/ui/documents/routes'
import { routes as enterprise } from '@/ui/enterprise/routes'
import { routes as enterpriseData } from '@/ui/enterprise-data/routes'
import { routes as flow } from '@/ui/flow/routes'
import { routes as frame } from '@/ui/frame/routes'
import { routes as infoHub } from '@/ui/info-hub/routes'
import { routes as personal } from '@/ui/personal/routes'
import { routes as team } from '@/ui/team/routes'
import { routes as tenders } from '@/ui/tenders/routes'
import { routes as workbench } from '@/ui/workbench/routes'

const areas = [frame, workbench, flow, documents, enterpriseData, tenders, personal, team, enterprise, infoHub, dev]

/** Every screen inside the frame. */
export const asyncRoutes: RouteRecordRaw[] = [
  ...(Object.keys(groups) as Group[]).map(groupRoute),
  { path: '/:pathMatch(.*)*', redirect: '/404' },
]

function groupRoute(path: Group): RouteRecordRaw {
  // An area without screens in this group adds none. The full address replaces the screen's own
  // name as route name, which keeps names distinct as long as addresses are; `meta` is left as it
  // was.
  const children = areas.flatMap(routes => routes[path] ?? []).map(screen => ({ ...screen, name: fullPath(path, screen.path) }))
  return { path, component: () => import('./framed'), meta: groups[path], children }
}

/**
 * Follows vue-router's rule for child paths: in `/person-workbench`, `home` gives
 * `/person-workbench/home`, an empty path gives the group itself, and a path with a leading slash
 * stays as it is.
 */
function fullPath(group: Group, path: string): string {
  if (path.startsWith('/')) return path
  return path ? `${group}/${path}` : group
}
