import { expect, it } from 'vitest'
import { dictionary, dictionaryName } from './dictionaries'
import { regionFilter, regionFullName, regionTree } from './regions'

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
])('where %j is chosen, lets the region %s through: %s', (chosen, code, through) => {
  expect(regionFilter(chosen)(code)).toBe(through)
})

it('names regions in full and cuts their tree at a depth', () => {
  expect(['350102', '110101', '999999'].map(regionFullName)).toEqual(['福建省福州市鼓楼区', '北京市东城区', ''])
  expect(regionTree(1).every(region => !region.subNodeList)).toBe(true)
  expect(regionTree(2)[0].subNodeList![0].subNodeList).toBeUndefined()
})

it('finds dictionary labels by value and by path', () => {
  expect(dictionary(6)).toBe(dictionary('6'))
  expect(dictionaryName('buildStaffQualifType', '/428/429/')).toBe('一级注册建造师')
  expect(dictionaryName(1, '2')).toBe('技术负责人')
  expect(dictionaryName(1, undefined)).toBe('')
})
