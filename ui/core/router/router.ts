import { createRouter as createVueRouter, createWebHashHistory, type Router, type RouteRecordRaw } from 'vue-router'

export interface RouteTables {
  /** Known before anybody has signed in. */
  constant: RouteRecordRaw[]
  /** Every screen inside the frame. The router gets them only when one is first opened. */
  framed: RouteRecordRaw[]
}

let tables: RouteTables = { constant: [], framed: [] }
let router: Router | undefined

/** Start-up calls it before anybody asks for the router: the screens import the core, which therefore can't import them. */
export function setRouteTables(all: RouteTables): void {
  tables = all
}

/** The one router, for screens and for code outside them. */
export function useRouter(): Router {
  return router ??= createRouter()
}

function createRouter(): Router {
  return createVueRouter({
    history: createWebHashHistory(),
    routes: tables.constant,
    scrollBehavior: () => ({ top: 0 }),
  })
}

export function hasRouteTables(): boolean {
  return useRouter().hasRoute('/desktop')
}

export function addRouteTables(): void {
  if (!hasRouteTables()) for (const route of tables.framed) useRouter().addRoute(route)
}
