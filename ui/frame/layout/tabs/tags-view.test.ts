// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { handOver, type Above } from '@/ui/core/above'
import { editMark, isEditMap } from '@/ui/core/stores/edit-marks'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import VmoTagsView from './VmoTagsView.vue'

/**
 * Calls of `vi.mock` are moved above the imports, so what their factories use must be hoisted too.
 * The router is read from this holder at each call, which lets every test put in its own.
 */
const core = vi.hoisted((): { router?: unknown } => ({}))
vi.mock('@/ui/core/router/router', () => ({ useRouter: () => core.router }))

const Strip = vi.hoisted(() => ({ name: 'Strip', props: ['tabs', 'value'], emits: ['update:value', 'tab-remove', 'tab-contextmenu'], template: '<div />' }))
vi.mock('@/ui/kit/tabs/TagsViewTabs.vue', () => ({ default: Strip }))

const confirm = vi.fn<Above['confirm']>()
// Handed over once for all tests, hence the same mock throughout; only its behaviour is set anew
// before each one.
handOver({ confirm } as unknown as Above)

/**
 * Opens the desktop, mounts the tab bar, then visits the paths in turn, so that tabs arise in that
 * order. The edit marks live outside the Pinia store and would leak from test to test if they
 * weren't cleared here.
 */
async function start(...paths: string[]) {
  setActivePinia(createPinia())
  isEditMap.clear()
  const children = ['/desktop', '/one', '/two', '/three'].map(path => ({ path, component: {}, meta: { name: path, title: path } }))
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {}, children }, { path: '/login', component: {}, meta: { name: 'Login' } }] })
  core.router = router
  await router.push('/desktop')
  const wrapper = mount(VmoTagsView, { global: { plugins: [router] } })
  for (const path of paths) await router.push(path)

  const strip = wrapper.getComponent(defineComponent(Strip))
  /** The address on display and the open tabs, once nothing is under way any more. */
  async function state() {
    await flushPromises()
    return [router.currentRoute.value.fullPath, ...useTagsViewStore().views.map(view => view.path)].join(' ')
  }
  async function choose(path: string, label: string) {
    strip.vm.$emit('tab-contextmenu', { view: useTagsViewStore().views.find(view => view.path === path) }, new MouseEvent('contextmenu'))
    await flushPromises()
    const entry = wrapper.findAll('[role=menuitem]').find(each => each.text() === label)
    await entry?.trigger('click')
    // Undefined both for an entry that is enabled and for a label that isn't in the menu; any
    // other value proves that the entry is there and disabled.
    return entry?.attributes('disabled')
  }
  return { router, strip, state, choose, wrapper }
}

// `void` matters: the chain returns the mock, which is a function, and Vitest would call a
// function returned from `beforeEach` as a cleanup after the test.
beforeEach(() => void confirm.mockReset().mockImplementation(({ callback }) => callback?.('confirm')))

it('closes the page on display and shows the last one, the desktop when none is left', async () => {
  // Tabs go by path, not by query: the second visit to `/one` changes the address to `id=2` but
  // adds no third tab beside the desktop.
  const { strip, state, router } = await start('/one?id=1', '/two', '/one?id=2')
  expect(await state()).toBe('/one?id=2 /desktop /one /two')
  strip.vm.$emit('tab-remove', '/one')
  expect(await state()).toBe('/two /desktop /two')
  strip.vm.$emit('update:value', '/desktop')
  expect(await state()).toBe('/desktop /desktop /two')
  useTagsViewStore().resetState()
  await router.push('/three')
  strip.vm.$emit('tab-remove', '/three')
  expect(await state()).toBe('/desktop /desktop')
})

it('leaves a tab with edits open when the user says so', async () => {
  const { strip, state, choose } = await start('/one', '/two')
  editMark('/two').value = true
  confirm.mockImplementation(({ callback }) => callback?.('close'))
  strip.vm.$emit('tab-remove', '/two')
  await choose('/two', '关闭')
  await choose('/one', '关闭其他')
  expect(await state()).toBe('/two /desktop /one /two')
  // One question for each attempt: the strip's close button, the menu's close, and closing the
  // others from `/one`, which would have taken `/two` along. `/one` has no edits, so removing it
  // below adds no fourth.
  expect(confirm).toHaveBeenCalledTimes(3)
  strip.vm.$emit('tab-remove', '/one')
  expect(confirm).toHaveBeenCalledTimes(3)
})

it('closes all other tabs with one question', async () => {
  const { state, choose } = await start('/one', '/two', '/three')
  // The tab that stays is marked as well: its mark must outlive the closing, while those of `/two`
  // and `/three` go with their tabs.
  for (const path of ['/one', '/two', '/three']) editMark(path).value = true
  await choose('/one', '关闭其他')
  expect(await state()).toBe('/one /desktop /one')
  expect(confirm).toHaveBeenCalledOnce()
  expect([...isEditMap.keys()]).toEqual(['/one'])
})

it('offers nothing but a refresh where the desktop is the only tab', async () => {
  const { wrapper, choose } = await start()
  expect(await choose('/desktop', '关闭其他')).toBe('')
  expect(wrapper.findAll('[role=menuitem]').map(entry => entry.text())).toEqual(['刷新', '关闭其他'])
  await choose('/desktop', '刷新')
  expect(wrapper.emitted('refresh')).toHaveLength(1)
})
