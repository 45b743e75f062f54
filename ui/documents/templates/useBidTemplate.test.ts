// @vitest-environment happy-dom
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { PickerTemplate } from '@/contract/documents/templates'
import { useBidTemplate } from './useBidTemplate'

vi.mock('@/ui/core/router/router', () => ({}))
/**
 * `vi.mock` is moved above the imports, so a mock that its factory uses must be created in
 * `vi.hoisted`.
 */
const getTempList = vi.hoisted(() => vi.fn())
vi.mock('@/ui/core/api/bid-flow/documents', () => ({ getTempList }))

setActivePinia(createPinia())

it('loads later pages by the search as it was started, and nothing when the source on display is chosen again', async () => {
  const asked: unknown[] = []
  getTempList.mockImplementation(async ({ pageNum, bidDocTypeId, ownerType, bidDocTpltName }) => {
    asked.push([pageNum, bidDocTypeId, ownerType, bidDocTpltName])
    return { code: 0, data: { list: [{ id: `${bidDocTypeId} ${pageNum}` } as PickerTemplate], total: 20 } }
  })
  const { keyword, ownerType, list, search, changeSource } = useBidTemplate()
  const come = (page: number) => vi.waitFor(() => expect([asked.length, list.state]).toEqual([page, 'more']))

  // The owner is set to 2, yet the first question carries '' for it, because only source 3 asks by
  // owner.
  ownerType.value = 2
  search()
  await come(1)
  // Typing alone starts no search: page 2 is still asked with the old, empty text.
  keyword.value = '市政'
  list.next(true)
  await come(2)
  // Source 1 is on display already, so this asks nothing. Source 3 then starts at page 1 with the
  // new text and owner.
  changeSource(1)
  changeSource(3)
  await come(3)
  expect(asked).toEqual([[1, 1, '', ''], [2, 1, '', ''], [1, 3, 2, '市政']])
  expect(list.rows.map(({ id }) => id)).toEqual(['3 1'])
})
