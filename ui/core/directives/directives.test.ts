// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { h, nextTick, ref, withDirectives, type Directive } from 'vue'
import { useUserStore } from '../stores/user'
import { bidRole } from './bid-role'
import { copy } from './copy'

/**
 * `vi.mock` is moved above the imports, so the function its factory uses has to be hoisted too.
 */
const success = vi.hoisted(() => vi.fn())
vi.mock('element-plus/es/components/message/index.mjs', () => ({ ElMessage: { success } }))
// Keeps the real router from loading along with the modules under test.
vi.mock('../router/router', () => ({}))

beforeEach(() => setActivePinia(createPinia()))

/** An element that holds the directive with a value that may change. */
function show(directive: Directive, first: unknown) {
  const value = ref(first)
  // The render function reads the ref, so a new value renders again and runs the directive's
  // `updated` hook.
  const element = mount(() => h('p', [withDirectives(h('b'), [[directive, value.value]])])).get('b')
  return { value, element }
}

it('hides what a workbench role may not see, until the role fits', async () => {
  const { value, element } = show(bidRole, ['0', 'root'])
  const hidden = () => element.attributes('data-not-for-role') !== undefined
  // No role has been set in the fresh store yet.
  expect(hidden()).toBe(true)
  useUserStore().roleInfo = { bidRoleCode: 'root' }
  // The directive checks on mounting and updating, so this change brings the new check, not the
  // role alone.
  value.value = ['root']
  await nextTick()
  expect(hidden()).toBe(false)
  // An empty list restricts nothing, even without a matching role.
  expect(show(bidRole, []).element.attributes('data-not-for-role')).toBeUndefined()
})

it('copies the value of the last update', async () => {
  const writeText = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const { value, element } = show(copy, 1)
  value.value = '二'
  await nextTick()
  await element.trigger('click')
  expect(writeText).toHaveBeenCalledWith('二')
  // The message follows once the promise of `writeText` has resolved, so it may come after the
  // click.
  await vi.waitFor(() => expect(success).toHaveBeenCalledWith('复制成功'))
})
