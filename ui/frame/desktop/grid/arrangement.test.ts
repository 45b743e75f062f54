/*
 * Checks how desktop pages are filled, restored, saved and measured, using the real sizes: weather
 * covers three cells, deskVersion two, the other widgets one of a page's 32. The expected pages
 * therefore change with those sizes and with the default orders.
 */
import { expect, it } from 'vitest'
import { arrange, freeCells, makeRoom, rowsOf, withHidden } from './arrangement'
import { defaultEnterpriseOrder, defaultPersonalOrder, SEAT, type WidgetKey } from './widgets'

const all = () => true
const member = (key: WidgetKey) => key !== 'enterpriseInformation'
const counts = (page: WidgetKey[]) => [page.filter(key => key !== SEAT).length, page.filter(key => key === SEAT).length]

it.each([
  ['enterprise', defaultEnterpriseOrder, all, [26, 3]],
  ['enterprise without the role for company data', defaultEnterpriseOrder, member, [25, 4]],
  ['personal', defaultPersonalOrder, all, [17, 12]],
])('arranges a new desktop on one page: %s', (_, order, allowed, expected) => {
  // None of these saved values holds a page, so a new desktop is made. The 26 enterprise widgets
  // cover 3 + 2 + 24 = 29 cells and leave three free.
  for (const saved of [[], { list: [] }, undefined]) expect(arrange(saved, order, allowed).map(counts)).toEqual([expected])
})

const order: WidgetKey[] = ['weather', 'memorandum', 'dev', 'myTracks']
const tiles = (count: number): WidgetKey[] => Array(count).fill('myTracks')

// Weather is placed first and needs three free cells side by side. In the first case page one has
// only single ones, and page two has its gap from the third cell on, where 30 free cells become
// 27.
it.each<[string, unknown, WidgetKey[][]]>([
  ['takes the first free cells that are enough for it', [
    [...tiles(29), SEAT, 'dev', SEAT], [SEAT, 'memorandum', ...freeCells(30)],
  ], [
    [...tiles(29), SEAT, 'dev', SEAT], [SEAT, 'memorandum', 'weather', ...freeCells(27)],
  ]],
  ['opens a page in front when there are none', [
    [...tiles(30), 'dev', 'memorandum'],
  ], [
    ['weather', ...freeCells(29)], [...tiles(30), 'dev', 'memorandum'],
  ]],
  ['puts all that is new on one page in front', [
    tiles(32),
  ], [
    ['weather', 'memorandum', 'dev', ...freeCells(27)], tiles(32),
  ]],
  ['leaves the cells of unknown widgets free', [
    ['weather', 'gone', 7, 'dev', 'memorandum', 'myTracks', ...freeCells(24)],
  ], [
    ['weather', SEAT, SEAT, 'dev', 'memorandum', 'myTracks', ...freeCells(24)],
  ]],
])('adds a new widget to a saved desktop: %s', (_, saved, expected) => {
  expect(arrange(saved, order, all)).toEqual(expected)
})

it('keeps a saved desktop free of new widgets that the member may not have', () => {
  // Reversed, the page begins with four free cells, so the company tile would find room if the
  // order weren't filtered by `allowed` first.
  const saved = [arrange([], defaultEnterpriseOrder, member)[0].reverse()]
  expect(arrange(saved, defaultEnterpriseOrder, member)).toEqual(saved)
})

it('keeps the place of a tile that the member has only in another company, while others are moved', () => {
  const saved: WidgetKey[][] = [['memorandum', 'enterpriseInformation', 'myTracks', ...freeCells(29)]]
  const [[memo, tracks, ...free]] = arrange(saved, [], member)
  // The hidden tile uses up the last free cell and goes in at its old index 1, so the page still
  // has 32 cells.
  const moved = withHidden([[tracks, memo, ...free]], saved, member)
  expect(moved).toEqual([['myTracks', 'enterpriseInformation', 'memorandum', ...freeCells(29)]])
  expect(arrange(moved, [], member)).toEqual([[tracks, memo, ...free]])
})

// In the third case the free cell is tried first, but the one cell then lacking can't come from
// the two-cell deskVersion, so the search goes back and takes deskVersion alone.
it.each<[WidgetKey[], number, WidgetKey[] | undefined]>([
  [['memorandum', SEAT], 1, [SEAT]],
  [[SEAT, 'memorandum', 'dev'], 2, ['dev', SEAT]],
  [['deskVersion', SEAT], 2, ['deskVersion']],
  [['dev', 'deskVersion', 'weather'], 3, ['weather']],
  [['weather', 'deskVersion'], 1, undefined],
])('makes room on %j for %i cells', (keys, cells, expected) => {
  expect(makeRoom(keys.map(key => ({ key })), cells)?.map(({ key }) => key)).toEqual(expected)
})

// In the third case weather doesn't fit behind seven tiles and starts at cell 8; with 22 more
// tiles the page ends at 8 + 3 + 22 = 33, in a fifth row.
it.each<[WidgetKey[], number]>([
  [['weather', ...freeCells(29)], 4],
  [[...tiles(5), 'weather', ...tiles(24)], 4],
  [[...tiles(7), 'weather', ...tiles(22)], 5],
  [[...tiles(7), 'weather', ...tiles(20), SEAT, SEAT], 4],
])('knows how many rows a page takes', (page, rows) => expect(rowsOf(page)).toBe(rows))
