/*
 * Checks the helpers that turn numbers, texts, times and flat lists into what the screens show,
 * mostly at values where the result changes. The plain formatters share one table of finished
 * results. The time helpers depend on the current time, so their tests stop the clock first, and
 * the hook after each test sets it going again.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { bytesChange, getFileSize, readingVolume } from './numbers'
import { setTabList } from './tabs'
import { highlightTitle, isThereAnyDataAvailable, phoneNumberMasker, stringToAscii } from './texts'
import { calculateTimeDifference, isOpeningNear } from './times'
import { flattenTree, listToTree } from './trees'

afterEach(() => { vi.useRealTimers() })

// The calls run while the table is built, before the tests start. 102 bytes are below a tenth of a
// KB (102.4) and stay in B; 103 / 1024 gives 0.10KB.
it.each([
  [readingVolume(9999), '9999'],
  [readingVolume('10000'), '1.0w'],
  [readingVolume(15_678), '1.5w'],
  [readingVolume(19_999), '1.9w'],
  [readingVolume(19_999, 2), '1.99w'],
  [getFileSize(), '0B'],
  [getFileSize(1023), '1023B'],
  [getFileSize(1024), '1.0KB'],
  [getFileSize(1_572_864), '1.5MB'],
  [getFileSize(3 * 1024 ** 3), '3.0GB'],
  [getFileSize('大'), ''],
  [bytesChange(0), '0B'],
  [bytesChange(102), '102B'],
  [bytesChange(103), '0.10KB'],
  [bytesChange(1024), '1KB'],
  [bytesChange(200 * 1024 ** 2), '0.20GB'],
  [phoneNumberMasker('13800000001'), '138****0001'],
  [phoneNumberMasker(''), ''],
  [isThereAnyDataAvailable(0), '-'],
  [isThereAnyDataAvailable('合肥市'), '合肥市'],
  [stringToAscii('ab'), (97 + 98) % 3],
])('formats %s', (shown, expected) => expect(shown).toBe(expected))

it('tells the days, hours and minutes until a bid opening', () => {
  vi.useFakeTimers({ now: new Date(2025, 5, 18, 9, 0, 0) })
  expect(calculateTimeDifference('2025-06-19 11:03:30')).toBe('1天2时3分')
  // The difference is cut to whole minutes: 30 seconds past gives 0, which isn't below zero yet.
  expect(calculateTimeDifference('2025-06-18 08:59:30')).toBe('0天0时0分')
  expect(calculateTimeDifference('2025-06-18 08:58:00')).toBe('beyond')
  expect(calculateTimeDifference('')).toBeNull()
})

it('counts a bid opening as near from five days before it', () => {
  vi.useFakeTimers({ now: new Date(2025, 5, 18, 9, 0, 0) })
  // An empty time makes an invalid date; its difference is NaN, and NaN <= 5 is false.
  expect(['2025-06-23 09:00:00', '2025-06-24 09:00:00', ''].map(isOpeningNear)).toEqual([true, false, false])
})

it('colours a word and leaves no other markup', () => {
  const coloured = (word: string) => `<span style="color: var(--orange)">${word}</span>`
  expect(highlightTitle({ content: '桥梁(一)<b>桥</b>', word: '(一)' })).toBe(`桥梁${coloured('(一)')}&lt;b&gt;桥&lt;/b&gt;`)
  expect(highlightTitle({ content: 'A&B', word: 'a' })).toBe('A&amp;B')
  // The content is split before it is escaped, so the word is compared with the text as written.
  expect(highlightTitle({ content: 'A&B', word: '&' })).toBe(`A${coloured('&amp;')}B`)
  expect(highlightTitle({ content: '<i>', word: '' })).toBe('&lt;i&gt;')
})

it('gives every tab its total', () => {
  const tabs = [{ value: '1' }, { value: '2' }, { value: '3', num: 9 }]
  setTabList([{ listType: 1, total: 4 }, { listType: 2, total: 0 }], tabs)
  // A total of 0 is kept, since only a missing one becomes -1.
  expect(tabs).toEqual([{ value: '1', num: 4 }, { value: '2', num: 0 }, { value: '3', num: -1 }])
  setTabList(undefined, tabs)
  expect(tabs[0]).toEqual({ value: '1', num: 4 })
})

it('turns a list into a tree and back', () => {
  // Record 3 comes before its parent, 2 names its parent as text, and 4 names one that isn't in
  // the list.
  const list = [{ id: 3, up: 2 }, { id: 1, up: 0 }, { id: 2, up: '1' }, { id: 4, up: 9 }]
  const tree = listToTree(list, 'id', 'up')
  expect(tree).toEqual([{ id: 1, up: 0, children: [{ id: 2, up: '1', children: [{ id: 3, up: 2 }] }] }, { id: 4, up: 9 }])
  expect(flattenTree(tree[0]).map(node => node.id)).toEqual([1, 2, 3])
})
