/*
 * Builds a real router from both route tables and checks that route names are unique, that each
 * screen can be reached by its address, and that `/` leads to the desktop.
 */
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { asyncRoutes } from './async-routes'
import { constantRoutes } from './constant-routes'

it('gives every screen an address and a route name of its own', () => {
  const router = createRouter({ history: createMemoryHistory(), routes: [...constantRoutes, ...asyncRoutes] })
  const screens = asyncRoutes.flatMap(route => route.children ?? [])
  expect(new Set(screens.map(({ name }) => name)).size).toBe(screens.length)
  for (const { name, meta } of screens) {
    const route = router.resolve(String(name))
    // Two matched records are the group and the screen. An address that fell through to the
    // catch-all would match just one.
    expect([route.matched.length, route.meta.name]).toEqual([2, meta?.name])
  }
  expect(router.resolve('/').matched.at(-1)?.redirect).toBe('/desktop')
})
