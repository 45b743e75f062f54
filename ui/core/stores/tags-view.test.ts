// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter, type RouteRecordRaw } from 'vue-router'
import { editMark, isEditMap } from './edit-marks'
import { useTagsViewStore } from './tags-view'
import { useUserStore } from './user'

// The user store imports the router module, but nothing here goes through it, so an empty one is
// enough.
vi.mock('../router/router', () => ({}))

/**
 * Of the children only `/own` has an icon. Other paths fall to the pattern, and their tabs take
 * `group` from the first matched record.
 */
const routes: RouteRecordRaw[] = [{
  path: '/group', component: {}, meta: { icon: 'group' },
  children: [
    { path: '/own', component: {}, meta: { name: 'Own', title: '自有', icon: 'own' } },
    { path: '/:page(.*)', component: {}, meta: { name: 'Page', title: '页面' } },
  ],
}]
const router = createRouter({ history: createMemoryHistory(), routes })

let tags: ReturnType<typeof useTagsViewStore>
const open = (...addresses: string[]) => addresses.forEach(address => tags.addView(router.resolve(address)))
const paths = () => tags.views.map(view => view.path.slice(1)).join(' ')
const numbers = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => `/${first + index}`)

beforeEach(() => {
  setActivePinia(createPinia())
  // The edit marks live outside Pinia, so a new store alone would leave them to the next test.
  isEditMap.clear()
  tags = useTagsViewStore()
})

it('shows a path in its tab again, with the query asked for last', () => {
  open('/desktop?type=des', '/own?id=1', '/other', '/own?id=2', '/lock')
  expect(tags.views).toMatchObject([
    { fullPath: '/desktop', query: {}, icon: 'group' },
    { fullPath: '/own?id=2', query: { id: '2' }, name: 'Own', title: '自有', icon: 'own' },
    { fullPath: '/other', name: 'Page' },
  ])
})

it('closes the tab that was not shown for longest when there are too many, but none with edits', () => {
  open('/desktop', ...numbers(1, 19))
  editMark('/1').value = true
  // Now `/2` counts as shown last. Opening `/20` meets 20 tabs: `/1` has edits and `/2` is on
  // display, so `/3` goes.
  tags.updateView({ path: '/2' })
  open('/20')
  expect(paths()).toBe(`desktop 1 2 ${numbers(4, 20).join(' ').replaceAll('/', '')}`)
})

it('closes a tab with edits, the oldest first, only if all but the one on display have some', () => {
  open('/desktop', ...numbers(1, 19))
  for (const path of numbers(1, 18)) editMark(path).value = true
  // `/19` stays as the tab on display. Apart from the desktop all others are marked, so the oldest
  // of them, `/1`, goes.
  open('/20')
  expect(paths()).toBe(`desktop ${numbers(2, 20).join(' ').replaceAll('/', '')}`)
  editMark('/20').value = true
  // With the desktop on display, `/20` is kept by its edits alone, and the unmarked `/19` goes.
  open('/desktop', '/21')
  expect(paths()).toBe(`desktop ${numbers(2, 18).join(' ').replaceAll('/', '')} 20 21`)
})

it('closes one tab or all others', async () => {
  open('/desktop', '/1', '/2', '/3')
  expect(await tags.delView({ path: '/1' })).toHaveLength(3)
  await tags.delOthersViews({ path: '/3' })
  expect(paths()).toBe('desktop 3')
})

it('keeps the tabs for the user who opened them', () => {
  const user = useUserStore()
  user.token = 'mine'
  user.userInfo = { userId: 7 }
  open('/1')
  editMark('/1').value = true
  // The owner is watched synchronously, so tabs and marks are gone by the next line.
  user.userInfo = { userId: 8 }
  expect([paths(), isEditMap.size]).toEqual(['', 0])
})
