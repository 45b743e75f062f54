// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick } from 'vue'
import { createMemoryHistory, createRouter, RouterView, type RouteRecordRaw } from 'vue-router'
import { handOver, type Above } from '@/ui/core/above'
import { usePage, type Page } from '@/ui/core/page'
import { isEditMap } from '@/ui/core/stores/edit-marks'
import { useGraphicalStore } from '@/ui/core/stores/graphical'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import { useEditConfirm } from '../../useEditConfirm'
import { useTagOperate } from '../../useTagOperate'
import KeptPages from './KeptPages.vue'

const core = vi.hoisted((): { router?: unknown } => ({}))
vi.mock('@/ui/core/router/router', () => ({ useRouter: () => core.router }))

const confirm = vi.fn<Above['confirm']>()
handOver({ confirm, changePersonVersion: async () => {} })

let made = 0
const pages: Page[] = []
/** Shows which one it is and keeps what is typed into it. */
const screenNamed = (name: string) => defineComponent({
  name,
  setup() {
    const id = ++made
    pages.push(usePage())
    useEditConfirm().isEdit.value = false
    return () => h('input', { 'data-id': id })
  },
})

const screen = (path: string, name: string, component = screenNamed(name), meta = {}): RouteRecordRaw => ({ path, component, meta: { name, ...meta } })
const routes: RouteRecordRaw[] = [{
  path: '/',
  component: KeptPages,
  children: [
    screen('/desktop', 'Desktop'),
    screen('/list', 'List'),
    screen('/roles/one', 'Roles'),
    screen('/roles/two', 'Roles'),
    screen('/project', 'Project', screenNamed('Project'), { record: 'instId' }),
    screen('/passing', 'Passing', screenNamed('List')),
    screen('/lock', 'lock', screenNamed('Lock')),
  ],
}]

async function start() {
  setActivePinia(createPinia())
  const router = createRouter({ history: createMemoryHistory(), routes })
  core.router = router
  const tags = useTagsViewStore()
  router.beforeEach(to => tags.addView(to))
  await router.push('/desktop')
  const wrapper = mount(RouterView, { global: { plugins: [router] } })
  const field = () => wrapper.get('input').element
  const go = async (address: string) => {
    await router.push(address)
    await nextTick()
    return field().value
  }
  const type = async (address: string, text: string) => {
    await go(address)
    field().value = text
  }
  return { router, tags, wrapper, field, go, type }
}

beforeEach(() => {
  isEditMap.clear()
  pages.length = 0
})

it('keeps what was typed behind each tab, and drops it with the tab', async () => {
  const { go, type } = await start()
  await type('/list?type=1', 'a search')
  await type('/roles/one', 'first')
  await type('/roles/two', 'second')
  expect(await go('/list?type=2')).toBe('a search')
  expect(await go('/roles/one')).toBe('first')

  useTagOperate().tabRemove('/roles/two')
  expect(await go('/roles/two')).toBe('')
  expect(await go('/roles/one')).toBe('first')

  useTagOperate().otherRemove('/roles/one')
  expect(await go('/roles/one')).toBe('first')
  expect(await go('/list')).toBe('')
})

it('never shows one record\'s page for another, whichever way the user comes', async () => {
  const { router, tags, go, type, field } = await start()
  await type('/project?instId=1', 'for the first')
  expect(await go('/desktop')).toBe('')
  expect(await go('/project?instId=1&pageCode=2')).toBe('for the first')
  expect(await go('/project')).toBe('for the first')
  expect(await go('/project?instId=2')).toBe('')
  await type('/project?instId=2', 'for the second')
  await go('/desktop')
  expect(await go(tags.views.find(view => view.path === '/project')!.fullPath)).toBe('for the second')
  router.go(-4)
  await vi.waitFor(() => expect(router.currentRoute.value.query.instId).toBe('1'))
  await nextTick()
  expect(field().value).toBe('')
})

it('keeps a screen only while a tab bears its name', async () => {
  const { go, type } = await start()
  await type('/passing', 'gone')
  await go('/desktop')
  expect(await go('/passing')).toBe('')

  await go('/list')
  await type('/passing', 'stays')
  expect(await go('/desktop')).toBe('')
  expect(await go('/passing')).toBe('stays')
  useTagOperate().tabRemove('/list')
  await go('/desktop')
  expect(await go('/passing')).toBe('')
})

it('keeps the page under a lock whatever its name', async () => {
  const { router, go, type, field } = await start()
  await type('/passing', 'half done')
  const graphical = useGraphicalStore()
  await graphical.lockPage()
  await nextTick()
  expect(field().value).toBe('')
  await graphical.unlockPage()
  await nextTick()
  expect(router.currentRoute.value.path).toBe('/passing')
  expect(field().value).toBe('half done')
  await go('/desktop')
  expect(await go('/passing')).toBe('')
})

it('starts every page anew on refresh, unless the user wants to keep edits', async () => {
  const { wrapper, field, go, type } = await start()
  await type('/list', 'a search')
  await type('/project?instId=1', 'a plan')
  isEditMap.set('/list', true).set('/project', true)
  const { refresh } = wrapper.getComponent(KeptPages).vm

  confirm.mockImplementationOnce(({ callback }) => callback?.('cancel'))
  expect(await refresh()).toBe(false)
  expect(field().value).toBe('a plan')

  confirm.mockImplementationOnce(({ callback }) => callback?.('confirm'))
  expect(await refresh()).toBe(true)
  await nextTick()
  expect(field().value).toBe('')
  expect(await go('/list')).toBe('')
  expect(confirm).toHaveBeenCalledTimes(2)
  expect([...isEditMap.values()]).not.toContain(true)
})

it('forgets the marks of closed tabs alone', async () => {
  const { go } = await start()
  await go('/list')
  await go('/roles/one')
  isEditMap.set('/list', true).set('/roles/one', true)
  useTagOperate().tabRemove('/list')
  expect([...isEditMap]).toEqual([['/desktop', false], ['/roles/one', true]])
})

it('tells what stands in a page whose it is and whether it is on display', async () => {
  const { go } = await start()
  await go('/list')
  await go('/desktop')
  expect(pages.map(({ path, name, shown }) => [path, name, shown.value])).toEqual([['/desktop', 'Desktop', true], ['/list', 'List', false]])
})
