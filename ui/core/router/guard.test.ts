// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { setAuthData } from '../storage/sign-in-keys'
import type { RouteTables } from './router'

// Its timers would outlive the tests.
vi.mock('nprogress', () => ({ default: { start: () => {} } }))

/**
 * `vi.mock` is hoisted above the imports, so the mocks that its factories use have to be created
 * in `vi.hoisted`, or they wouldn't exist yet.
 */
const account = vi.hoisted(() => ({ getUserInfo: vi.fn(), getEnterpriseListByCurUser: vi.fn() }))
vi.mock('../api/account', () => ({ getUserInfoAtStart: account.getUserInfo, getEnterpriseListAtStart: account.getEnterpriseListByCurUser }))
const getUserRole = vi.hoisted(() => vi.fn())
// Both names lead to one mock, so its count covers either way of asking.
vi.mock('../api/roles', () => ({ getUserRole, getUserRoleQuietly: getUserRole }))
vi.mock('../api/skins', () => ({ getSkinSettings: async () => ({ code: 0, data: { useVersionType: 1 } }) }))

const component = { template: '<div />' }
/**
 * The path doubles as the route's name, because `hasRouteTables` looks for a route named
 * `/desktop`. Without that name the guard would load the user and redirect to the same address
 * over and over.
 */
const pages = (...paths: string[]) => paths.map(path => ({ path, name: path, component }))
const tables: RouteTables = {
  constant: [
    { path: '/', redirect: '/desktop' },
    { path: '/login', component, meta: { name: 'Login' } },
    { path: '/register', component, meta: { name: 'Register' } },
    { path: '/404', component, meta: { name: 'ErrorPage404' } },
  ],
  framed: [
    ...pages('/desktop', '/lock', '/footprint', '/headlines/index', '/national-bid/bid-detail', '/team/setting', '/workbench/home'),
    { path: '/:pathMatch(.*)*', redirect: '/404' },
  ],
}

/** Starts the router, its tables and the stores anew, as reloading the page does. */
async function start(address = '/404') {
  // `router.ts` and `guard.ts` keep their state in module variables, so both are imported only
  // after this reset. Local storage stays, as it does at a reload.
  vi.resetModules()
  setActivePinia(createPinia())
  const { setRouteTables, useRouter } = await import('./router')
  // Has to come before the first `useRouter()`, which reads the constant routes once, when it
  // creates the router.
  setRouteTables(tables)
  const { guard } = await import('./guard')
  const router = useRouter()
  router.beforeEach(guard)
  await router.push(address)
  return router
}

/**
 * Only the distances from `crt` count: the token lasts two hours and the refresh token 24 by
 * default. With a `refreshExp` of 10:04 it has four minutes left, less than the margin of five,
 * and so counts as expired from the start.
 */
function signIn(refreshExp = '2026-01-06 10:00:00') {
  setAuthData({ token: 'mine', refreshToken: 'mine', crt: '2026-01-05 10:00:00', exp: '2026-01-05 12:00:00', refreshExp })
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  localStorage.clear()
  account.getUserInfo.mockReset().mockResolvedValue({ code: 0, data: { userId: 7 } })
  account.getEnterpriseListByCurUser.mockReset().mockResolvedValue({ code: 0, data: [] })
})

// `/register` and `/404` pass by their `meta.name`, the bid page by its path, since its route
// isn't known at first. The sign-in page is given the path alone, so `?tab=1` is dropped.
it.each([
  ['/register', '/register'],
  ['/404', '/404'],
  ['/national-bid/bid-detail?id=1', '/national-bid/bid-detail?id=1'],
  ['/workbench/home?tab=1', '/login?redirect=/workbench/home'],
  ['/nowhere', '/login?redirect=/nowhere'],
])('leads somebody who isn\'t signed in from %s to %s', async (asked, shown) => {
  expect((await start(asked)).currentRoute.value.fullPath).toBe(shown)
})

// `/nowhere` matches nothing until the user is loaded and the framed routes are added; the
// repeated navigation then meets the catch-all.
it.each([
  ['/login', '/desktop'],
  ['/workbench/home?tab=1', '/workbench/home?tab=1'],
  ['/nowhere', '/404'],
])('leads a signed-in user from %s to %s, and loads the user once', async (asked, shown) => {
  signIn()
  const router = await start(asked)
  expect(router.currentRoute.value.fullPath).toBe(shown)
  await router.push('/team/setting')
  expect(account.getUserInfo).toHaveBeenCalledOnce()
})

// With a valid refresh token `/login` would lead to the desktop and the refusal would go unseen.
it('asks for a new sign-in when the user can not be loaded', async () => {
  signIn('2026-01-05 10:04:00')
  account.getUserInfo.mockRejectedValue(new Error('refused'))
  expect((await start('/login')).currentRoute.value.fullPath).toBe('/login?redirect=/login')
  // The token has to go as well: with it the guard would try to load the user again on the way to
  // `/login`.
  expect(localStorage.getItem('luhe-vuru_token')).toBeNull()
})

it('asks for the roles in the company until they are known, then again with each page about the company', async () => {
  signIn()
  account.getEnterpriseListByCurUser.mockResolvedValue({ code: 0, data: [{ entId: 3, dftStatus: 1 }] })
  // The lost answer is used up by `start`, so the roles are still unknown when the counting
  // begins.
  getUserRole.mockRejectedValueOnce(new Error('lost')).mockResolvedValue({ code: 0, data: {} })
  const router = await start('/desktop')
  const asked = async (address: string) => {
    getUserRole.mockClear()
    await router.push(address)
    return getUserRole.mock.calls.length
  }
  // Asked because the roles are unknown. After this answer `/footprint` needs none, while
  // `/team/setting` asks again as a company page.
  expect(await asked('/headlines/index')).toBe(1)
  expect(await asked('/footprint')).toBe(0)
  expect(await asked('/team/setting')).toBe(1)
})

it('makes no decision for a navigation that a newer one has overtaken', async () => {
  const router = await start()
  signIn()
  let refuse = (_: Error) => {}
  // Only the first load hangs; the second navigation gets the usual answer. The executor runs at
  // once, so `refuse` is set before anything is asked.
  account.getUserInfo.mockReturnValueOnce(new Promise((_, reject) => refuse = reject))
  const overtaken = router.push('/workbench/home')
  // Without this wait the second navigation could be the one to get the hanging promise.
  await vi.waitFor(() => expect(account.getUserInfo).toHaveBeenCalledOnce())
  await router.push('/team/setting')
  refuse(new Error('late'))
  await overtaken
  expect(router.currentRoute.value.fullPath).toBe('/team/setting')
  // The late refusal must not reset the user, which would sign out the one who is already on the
  // newer page.
  expect(localStorage.getItem('luhe-vuru_token')).not.toBeNull()
})

it('shows a locked client nothing but the lock, after a restart too', async () => {
  signIn()
  const router = await start('/workbench/home?tab=1')
  // Imported after `start`, to get the same store module as the guard.
  const { useGraphicalStore } = await import('../stores/graphical')
  await useGraphicalStore().lockPage('/elsewhere')
  await router.push('/team/setting')
  expect(router.currentRoute.value.fullPath).toBe('/lock')

  // New modules and a new Pinia: the lock can only come from what was stored.
  const restarted = await start('/team/setting')
  expect(restarted.currentRoute.value.fullPath).toBe('/lock')
  const graphical = (await import('../stores/graphical')).useGraphicalStore()
  await graphical.unlockPage()
  // Back comes the page that was open when the lock was set, neither `/elsewhere` nor the address
  // asked for meanwhile.
  expect(restarted.currentRoute.value.fullPath).toBe('/workbench/home?tab=1')
  await restarted.push('/team/setting')
  expect(restarted.currentRoute.value.fullPath).toBe('/team/setting')
})
