// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { isEditMap } from '@/ui/core/stores/edit-marks'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import { useEditConfirm } from './useEditConfirm'
import { useSetTitle } from './useSetTitle'

const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:page(.*)', component: {}, meta: { title: '公告地址' } }] })
// The factory reads router only when useRouter is called, which is after the constant above has
// its value, although Vitest lifts the mock over the imports.
vi.mock('@/ui/core/router/router', () => ({ useRouter: () => router }))

beforeEach(async () => {
  setActivePinia(createPinia())
  await router.push('/mine')
})

it('counts a page as edited while any of its parts is', () => {
  const part = effectScope()
  const form = useEditConfirm()
  const dialog = part.run(useEditConfirm)!
  // Both parts are marked and then the form alone is cleared, so the mark left on /mine comes from
  // the dialog.
  form.isEdit.value = dialog.isEdit.value = true
  form.isEdit.value = false
  expect(isEditMap.has('/mine')).toBe(true)
  // The dialog never resets its own mark; ending its scope has to withdraw it.
  part.stop()
  expect(isEditMap.has('/mine')).toBe(false)
})

it('names the tab of its own page, as long as that is there', async () => {
  const tags = useTagsViewStore()
  tags.addView(router.currentRoute.value)
  // The hook runs while /mine is open and keeps that path, so the later push to /other doesn't
  // redirect the title.
  const page = effectScope()
  const { setTitle } = page.run(() => useSetTitle())!
  await router.push('/other')
  tags.addView(router.currentRoute.value)
  const titles = async (title: string) => {
    await setTitle(title)
    return tags.views.map(view => view.title)
  }
  expect(await titles('七号线')).toEqual(['七号线', '公告地址'])
  // An empty title isn't replaced by the default, which stands in for undefined only, so the tab
  // falls back to its route's title.
  expect(await titles('')).toEqual(['公告地址', '公告地址'])
  page.stop()
  expect(await titles('迟到')).toEqual(['公告地址', '公告地址'])
})
