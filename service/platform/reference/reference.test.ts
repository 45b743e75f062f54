/*
 * Checks the region filter, the region names and tree, and the dictionary labels. It runs against
 * the data that the modules load, so a changed name or code there can fail it too.
 */
import { expect, it } from 'vitest'
import { dictionary, dictionaryName } from './dictionaries'
import { regionFilter, regionFullName, regionTree } from './regions'

// A row holds the chosen regions, a region's code and the expected answer. "350000" is cut to 35,
// which 350100 starts with and 330100 does not; with 350200 beside it, only 3502 counts.
it.each<[unknown, string, boolean]>([
  [[], '350100', true],
  [[''], '350100', true],
  [['350000'], '350100', true],
  [['350000'], '330100', false],
  // A chosen city narrows its province down.
  [['350000', '350200'], '350100', false],
  [['350000', '350200'], '350200', true],
  [['350000', '330100'], '350100', true],
  ['350100', '350102', true],
])('a filter by the regions %j lets the region %s through: %s', (chosen, code, through) => {
  expect(regionFilter(chosen)(code)).toBe(through)
})

it('gives a region\'s full name, and the tree of regions down to a chosen level', () => {
  // 110101 lies below a "市辖区", which takes its parent's name, so the full name has no middle part.
  // An unknown code gives an empty text.
  expect(['350102', '110101', '999999'].map(regionFullName)).toEqual(['福建省福州市鼓楼区', '北京市东城区', ''])
  expect(regionTree(1).every(region => !region.subNodeList)).toBe(true)
  expect(regionTree(2)[0].subNodeList![0].subNodeList).toBeUndefined()
})

it('finds the label of a dictionary entry by its value or its path', () => {
  // toBe asks for the same object, so both spellings have to reach one shared tree.
  expect(dictionary(6)).toBe(dictionary('6'))
  expect(dictionaryName('buildStaffQualifType', '/428/429/')).toBe('一级注册建造师')
  expect(dictionaryName(1, '2')).toBe('技术负责人')
  expect(dictionaryName(1, undefined)).toBe('')
})
