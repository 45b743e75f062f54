/*
 * Checks how a licence's two days become a term, including exactly 300 years, which still counts
 * as one that ends.
 */
import { expect, it } from 'vitest'
import { licenceOf } from './licence'

it.each([
  ['2015-03-01', '2045-02-28', 0, ['2015-03-01', '2045-02-28']],
  ['2015-03-01', '9999-12-31', 1, ['2015-03-01', '']],
  ['2000-01-01', '2300-01-01', 0, ['2000-01-01', '2300-01-01']],
  ['2015-03-01', '长期', 0, undefined],
  [undefined, undefined, 0, undefined],
])('understands a licence that is valid from %s to %s', (busiTermStart, busiTermEnd, businessEndType, term) => {
  expect(licenceOf({ busiTermStart, busiTermEnd })).toMatchObject({ businessEndType, ...term && { term } })
  // `toMatchObject` ignores extra keys, so an unwanted `term` is caught only here.
  expect('term' in licenceOf({ busiTermStart, busiTermEnd })).toBe(Boolean(term))
})
