/*
 * Tests the search history against a map that takes the place of the user data service, so the
 * steps build on each other's stored words.
 */
import { expect, it, vi } from 'vitest'
import { UserDataController } from './userData'

const stored = vi.hoisted(() => new Map<string, unknown>())
vi.mock('../framework/controllers', () => ({ Controller: class {} }))
vi.mock('../service/services', () => ({
  services: () => ({
    findAll: (key: string) => stored.get(key) ?? [],
    setData: (key: string, value: unknown) => stored.set(key, value),
    clearData: (key: string) => stored.set(key, []),
  }),
}))

const controller = new UserDataController()
const add = (word: string, id = 0) => controller.addSearchKeywords({ key: '7_SEARCH_HISTORY_bid', value: { word, id } })

it('keeps the ten newest search words, each once', () => {
  expect(add('')).toEqual({ status: -1, data: [], message: '请传入关键词' })
  // Eleven words are one more than the list holds: the first, with id 1, drops out and ids 11 to 2
  // remain.
  for (let id = 1; id <= 11; id++) add(`词${id}`, id)
  const { data } = controller.findSearchKeywordList({ key: '7_SEARCH_HISTORY_bid' })
  expect(data.map(each => each.id)).toEqual([11, 10, 9, 8, 7, 6, 5, 4, 3, 2])
  // Sent with id 0 yet recognized, since words are compared and not ids; the order stays as it
  // was.
  expect(add('词5')).toMatchObject({ data, message: '已经含有关键词' })
  // The answer holds the removed entry, not the remaining list.
  expect(controller.deleteItem({ key: '7_SEARCH_HISTORY_bid', id: 5 }).data).toEqual([{ word: '词5', id: 5 }])
})
