// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, onUnmounted, watch } from 'vue'
import { createMemoryHistory, createRouter, RouterView, type RouteRecordRaw } from 'vue-router'
import { handOver, type Above } from '@/ui/core/above'
import { VERSION_ENT } from '@/ui/core/constants/editions'
import { usePage, type Page } from '@/ui/core/page'
import { editMark, isEditMap } from '@/ui/core/stores/edit-marks'
import { useGraphicalStore } from '@/ui/core/stores/graphical'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import { useUserStore } from '@/ui/core/stores/user'
import { useMonitorRouteKey } from '@/ui/core/utils/navigation/useMonitorRouteKey'
import { useTagOperate } from '../../useTagOperate'
import KeptPages from './KeptPages.vue'

/**
 * The mock below is moved above the imports, so what it uses must be hoisted too. It reads the
 * router at each call, because every test makes its own.
 */
const core = vi.hoisted((): { router?: unknown } => ({}))
vi.mock('@/ui/core/router/router', () => ({ useRouter: () => core.router }))

/**
 * By default it never calls back, so each test prepares an answer for every question it expects.
 */
const confirm = vi.fn<Above['confirm']>()
handOver({ confirm } as unknown as Above)

/**
 * Pages in the order of their setup. One that is brought back from keeping isn't set up again and
 * adds no entry.
 */
const pages: Page[] = []
let log: string[] = []
/** A page that keeps what is typed into it. */
const component = defineComponent(() => {
  const page = usePage()
  pages.push(page)
  log.push(`new ${page.path}`)
  onUnmounted(() => log.push(`gone ${page.path}`))
  useMonitorRouteKey('instId', id => log.push(`asks for ${id}`))
  return () => h('input')
})

/**
 * All screens share one component, so pages can be told apart only by their route, not by what
 * they render.
 */
const screen = (path: string, name: string, meta = {}): RouteRecordRaw => ({ path, component, meta: { name, ...meta } })
/**
 * The two roles screens share a name but not a path, "record" names the query parameter that
 * identifies a record, and "fresh" marks pages that aren't kept after an ordinary departure.
 */
const routes: RouteRecordRaw[] = [{
  path: '/',
  component: KeptPages,
  children: [
    screen('/desktop', 'Desktop'),
    screen('/list', 'List'),
    screen('/roles/one', 'Roles'),
    screen('/roles/two', 'Roles'),
    screen('/project', 'Project', { record: 'instId' }),
    screen('/passing', 'Passing', { fresh: true }),
    screen('/lock', 'lock', { fresh: true }),
  ],
}]

/**
 * Every test gets its own stores, router and mounted pages. The guards come last because the first
 * one needs the mounted component.
 */
async function start() {
  setActivePinia(createPinia())
  const router = createRouter({ history: createMemoryHistory(), routes })
  core.router = router
  const tags = useTagsViewStore()
  await router.push('/desktop')
  const wrapper = mount(RouterView, { global: { plugins: [router] } })
  await flushPromises()
  // The first page is there before the tab bar.
  tags.addView(router.currentRoute.value)
  // Guards run in the order they are added: a switch that is refused here never reaches the tab
  // bar.
  router.beforeEach(to => wrapper.getComponent(KeptPages).vm.maySwitch(to))
  router.beforeEach(to => tags.addView(to))
  // Looked up at each call, since another page brings another input element.
  const field = () => wrapper.get('input').element
  const go = async (address: string) => {
    await router.push(address)
    await flushPromises()
    return field().value
  }
  // The text goes straight into the element and into no Vue state, so it survives only if that
  // very element is kept.
  const type = async (address: string, text: string) => {
    await go(address)
    field().value = text
  }
  return { router, tags, wrapper, field, go, type }
}

beforeEach(() => {
  confirm.mockReset()
  isEditMap.clear()
  pages.length = 0
  log = []
})

it('keeps what was typed behind each tab, and drops it with the tab', async () => {
  const { field, go, type } = await start()
  field().value = 'half arranged'
  await type('/list?type=1', 'a search')
  await type('/roles/one', 'first')
  await type('/roles/two', 'second')
  // The list names no record parameter, so a different query still leads to the same page.
  expect(await go('/list?type=2')).toBe('a search')
  expect(await go('/roles/one')).toBe('first')
  expect(await go('/desktop')).toBe('half arranged')
  await go('/roles/one')

  // The tab is closed while its namesake is on display, which must not lose its own text.
  useTagOperate().tabRemove('/roles/two')
  expect(await go('/roles/two')).toBe('')
  expect(await go('/roles/one')).toBe('first')

  useTagOperate().otherRemove('/roles/one')
  expect(await go('/roles/one')).toBe('first')
  expect(await go('/list')).toBe('')
  field().value = 'closed'
  // Here the closed tab is the one on display, so its page has to go although it was still shown a
  // moment ago.
  useTagOperate().tabRemove('/list')
  expect(await go('/list?type=3')).toBe('')
})

it('never shows one record\'s page for another, whichever way the user comes', async () => {
  const { router, tags, go, type, field } = await start()
  await type('/project?instId=1', 'for the first')
  expect(await go('/desktop')).toBe('')
  // Only instId decides about the record; the additional pageCode changes nothing.
  expect(await go('/project?instId=1&pageCode=2')).toBe('for the first')
  log = []
  expect(await go('/project?instId=2')).toBe('')
  // The old page is gone before the new one is set up, and the new one asks for its record once.
  expect(log).toEqual(['gone /project', 'new /project', 'asks for 2'])
  await type('/project?instId=2', 'for the second')
  await go('/desktop')
  expect(await go(tags.views.find(view => view.path === '/project')!.fullPath)).toBe('for the second')
  // Three steps back from the seventh entry lead to the fourth, instId=1 with pageCode=2. Pushing
  // the address already shown added no entry. The page of the first record was dropped when the
  // second took its place, so the field is empty.
  router.go(-3)
  await vi.waitFor(() => expect(router.currentRoute.value.query.instId).toBe('1'))
  await flushPromises()
  expect(field().value).toBe('')
  expect(await go('/project')).toBe('')
})

it('shows a company\'s pages to nobody who works for another one by then', async () => {
  const { go, type } = await start()
  const user = useUserStore()
  user.$patch({ belongVersion: VERSION_ENT, enterpriseInfo: { entId: 1 } })
  await type('/list', 'a search')
  await go('/desktop')
  // Only the company changes, while the list is hidden; its address and tab stay the same.
  user.enterpriseInfo = { entId: 2 }
  expect(await go('/list')).toBe('')
})

it('asks before another record takes the place of one with edits', async () => {
  const { router, go, type, field } = await start()
  await type('/project?instId=1', 'a plan')
  editMark('/project').value = true
  await go('/list')
  // The answer comes at once and only for one question. Cancelling leaves the user on the list,
  // with the plan still kept behind it.
  confirm.mockImplementationOnce(({ callback }) => callback?.('cancel'))
  await go('/project?instId=2')
  expect(router.currentRoute.value.path).toBe('/list')
  // No answer is prepared here: a return to the same record must pass without a question.
  expect(await go('/project?instId=1')).toBe('a plan')
  confirm.mockImplementationOnce(({ callback }) => callback?.('confirm'))
  await go('/project?instId=2')
  expect(field().value).toBe('')
  expect(isEditMap.size).toBe(0)
})

it('keeps every page while an address without a screen is shown', async () => {
  const { router, go, type, wrapper } = await start()
  await type('/list', 'a search')
  // This address matches the parent route alone, so the component that keeps the pages stays
  // mounted with nothing to show.
  await router.push('/')
  await flushPromises()
  expect(wrapper.find('input').exists()).toBe(false)
  expect(await go('/list')).toBe('a search')
})

it('starts a fresh page anew at each showing, but not while it holds edits, nor at another query while it is on display', async () => {
  const { go, type } = await start()
  await type('/passing', 'gone')
  expect(await go('/passing?code=privacy')).toBe('gone')
  await go('/desktop')
  expect(await go('/passing')).toBe('')
  await type('/passing', 'being written')
  // The mark alone makes the difference to the visit before, where the same page came back empty.
  editMark('/passing').value = true
  await go('/desktop')
  expect(await go('/passing')).toBe('being written')
})

it('keeps the page that the lock screen hides, even a fresh one, also after an attempt to go back', async () => {
  const { router, go, type, field } = await start()
  await type('/passing', 'half done')
  const graphical = useGraphicalStore()
  await graphical.lockPage()
  await flushPromises()
  expect(field().value).toBe('')
  // Stands for the attempt to go back: the lock screen gets another address, but unlocking must
  // still find the page from before it.
  await go('/lock?tried=back')
  await graphical.unlockPage()
  await flushPromises()
  expect(router.currentRoute.value.path).toBe('/passing')
  expect(field().value).toBe('half done')
  // An ordinary departure after unlocking ends the exception, and the page starts anew again.
  await go('/desktop')
  expect(await go('/passing')).toBe('')
})

it('starts every page anew on refresh, unless the user wants to keep edits', async () => {
  const { wrapper, field, go, type } = await start()
  await type('/list', 'a search')
  await type('/project?instId=1', 'a plan')
  // One marked page is hidden and the other on display, so the question has to cover both.
  for (const path of ['/list', '/project']) editMark(path).value = true
  const { refresh } = wrapper.getComponent(KeptPages).vm

  confirm.mockImplementationOnce(({ callback }) => callback?.('cancel'))
  expect(await refresh()).toBe(false)
  expect(field().value).toBe('a plan')

  confirm.mockImplementationOnce(({ callback }) => callback?.('confirm'))
  log = []
  expect(await refresh()).toBe(true)
  await flushPromises()
  expect(log).toContain('new /project')
  expect(field().value).toBe('')
  expect(await go('/list')).toBe('')
  // One question per refresh, however many pages hold edits, and none for the navigation in
  // between.
  expect(confirm).toHaveBeenCalledTimes(2)
  expect(isEditMap.size).toBe(0)
})

it('starts only those pages anew that are said to be wrong and hold no edits, and returns to the one on display', async () => {
  const { wrapper, field, go, type } = await start()
  for (const path of ['/list', '/project', '/roles/one']) await type(path, path)
  editMark('/project').value = true
  const shown = vi.fn()
  // The sync flush records each change by itself. With the default one, leaving and returning
  // within one tick could cancel out and go unseen.
  watch(pages.at(-1)!.shown, shown, { flush: 'sync' })
  await wrapper.getComponent(KeptPages).vm.reload(new Set(['/list', '/project']))
  await flushPromises()
  expect(shown.mock.calls.map(([now]) => now)).toEqual([false, true])
  // The list was named and lost its text, the project was named but is protected by its mark, and
  // the roles page wasn't named at all.
  expect([field().value, await go('/project'), await go('/list')]).toEqual(['/roles/one', '/project', ''])
})

it('tells the parts of a page which page they stand in, and whether it is on display', async () => {
  const { go } = await start()
  await go('/list')
  await go('/desktop')
  // Two entries for three visits: the desktop was set up once and only its shown value changed on
  // the way.
  expect(pages.map(({ path, name, shown }) => [path, name, shown.value])).toEqual([['/desktop', 'Desktop', true], ['/list', 'List', false]])
})
