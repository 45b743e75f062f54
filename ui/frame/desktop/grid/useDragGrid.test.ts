// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { VERSION_ENT, VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { useUserStore } from '@/ui/core/stores/user'
import { freeCells } from './arrangement'
import { useDragGrid } from './useDragGrid'

vi.mock('@/ui/core/router/router', () => ({}))
const host = vi.hoisted(() => ({ getApplicationIcon: vi.fn(), setApplicationIcon: vi.fn() }))
vi.mock('@/ui/core/host/application-layout', () => host)

setActivePinia(createPinia())
const user = useUserStore()
const { appGroup, isEdit, init, startDrag, exitEdit, moveElement } = useDragGrid()
const first = () => appGroup.value[0]?.[0].key
const saved = { data: [['myTracks', ...freeCells(31)]] }

it('saves nothing over a desktop that could not be read', async () => {
  user.$patch({ token: 'in', userInfo: { userId: 1 }, belongVersion: VERSION_PERSONAL })
  // The first read fails, so the default order comes, headed by weather. `exitEdit` then finds
  // `read` still false and loads again instead of saving, which brings the page headed by
  // myTracks.
  host.getApplicationIcon.mockRejectedValueOnce(new Error('unreadable')).mockResolvedValue(saved)
  await init()
  expect(first()).toBe('weather')
  startDrag()
  await exitEdit()
  expect([host.setApplicationIcon.mock.calls, isEdit.value, first()]).toEqual([[], false, 'myTracks'])

  host.getApplicationIcon.mockRejectedValueOnce(new Error('unreadable'))
  await init()
  expect(first()).toBe('myTracks')
  // The failed second `init` has left both `read` and the pages as they were, so this save goes
  // through.
  await exitEdit()
  expect(host.setApplicationIcon).toHaveBeenCalledOnce()
})

it('shows no desktop that was asked for before the user changed to another edition', async () => {
  const loading = init()
  // The edition changes while the answer is under way: `init` then gets nothing from `own` and
  // returns before `show`.
  user.belongVersion = VERSION_ENT
  await loading
  expect(appGroup.value).toEqual([])
})

it('leaves a tile where it was dropped, be it at the end of a page', () => {
  const [memo, tracks] = [{ key: 'memorandum', index: -1 }, { key: 'myTracks', index: -2 }] as const
  const seats = freeCells(31).map((key, index) => ({ key, index }))
  // This is the state just after a drop, before the pages are evened out: 31 cells on page 0, 33
  // on page 1.
  appGroup.value = [[...seats], [tracks, ...seats, memo]]
  // The item is read back from the ref because `moveElement` compares by identity, and a deep ref
  // hands out proxies, not the plain `memo`.
  moveElement(1, { added: appGroup.value[1][32] })
  // The free cell held from page 1 goes in here, which makes both pages 32 cells long.
  moveElement(0, { removed: memo })
  expect(appGroup.value.map(page => [page.length, page.at(-1)?.key])).toEqual([[32, 'seat-1'], [32, 'memorandum']])
})
