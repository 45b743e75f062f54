import { createRouter as createVueRouter, createWebHashHistory, type Router } from 'vue-router'
import { asyncRoutes } from './async-routes'
import { constantRoutes } from './constant-routes'

let router: Router | undefined

/** The one router, for screens and for code outside them. */
export function useRouter(): Router {
  return router ??= createRouter()
}

export function createRouter(): Router {
  return createVueRouter({
    history: createWebHashHistory(),
    routes: constantRoutes,
    scrollBehavior: () => ({ top: 0 }),
  })
}

export function hasRouteTables(): boolean {
  return useRouter().hasRoute('/desktop')
}

export function addRouteTables(): void {
  if (!hasRouteTables()) for (const route of asyncRoutes) useRouter().addRoute(route)
}
