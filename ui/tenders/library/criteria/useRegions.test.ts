/*
 * Clicks through the provinces and cities of the region filter by their labels, then checks the
 * label, the value sent and the cities on offer. The area store is replaced by three made-up
 * provinces, whose names equal their codes.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { useRegions } from './useRegions'

const region = (regionCode: string, ...cities: string[]) => ({
  regionCode, regionName: regionCode, regionFullName: regionCode, subNodeList: cities.map(city => ({ regionCode: city, regionName: city, regionFullName: city })),
})
vi.mock('@/ui/core/stores/area', () => ({
  useAreaStore: () => ({ getRegion: async () => [region('A', 'a1', 'a2', 'a3'), region('B', 'b1', 'b2'), region('C', 'c1')] }),
}))

let regions: ReturnType<typeof useRegions>
beforeEach(async () => {
  regions = useRegions()
  await regions.load()
})

// In `A a1 B A`, the second click on `A` only shows its cities again, because `B` was shown by
// then. One more click, as in the next case, drops `A` together with `a1`.
it.each<[clicks: string, label: string, value: string, cities: string]>([
  ['B A', 'B A', 'B A', '全省 a1 a2 a3'],
  ['A a3 a1', 'a1 a3', 'A a1 a3', '全省 a1 a2 a3'],
  ['A a3 a1 a2', 'A', 'A', '全省 a1 a2 a3'],
  ['A a1 a1', 'A', 'A', '全省 a1 a2 a3'],
  ['A a1 a2 全省', 'A', 'A', '全省 a1 a2 a3'],
  ['A a1 B A', 'a1 B', 'A B a1', '全省 a1 a2 a3'],
  ['A a1 B A A', 'B', 'B', ''],
  ['C', 'C', 'C', ''],
  ['A a1 B 全部', '', '', ''],
])('after clicks on %s, the label is "%s"', (clicks, label, value, cities) => {
  for (const click of clicks.split(' ')) {
    // Looked up anew for each click, since the cities on offer depend on the province shown.
    const row = [regions, regions.cities].find(({ options }) => options.some(option => option.label === click))!
    row.choose(row.options.find(option => option.label === click)!.value)
  }
  expect(regions.label.join(' ')).toBe(label)
  expect(regions.getValue().join(' ')).toBe(value)
  expect(regions.cities.options.map(option => option.label).join(' ')).toBe(cities)
})

it('counts it as a change when only the cities of another chosen province are shown', () => {
  regions.choose('A')
  regions.choose('B')
  const { label } = regions
  expect(regions.label).toBe(label)
  regions.choose('A')
  // Compares identity: the words are the same, but the array must be a new one.
  expect(regions.label).not.toBe(label)
  expect(regions.label).toEqual(label)
})
