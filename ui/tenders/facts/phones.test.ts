/*
 * Pins down what `phonesIn` finds, including numbers cut short: of twelve digits in a row it takes
 * the first eleven.
 */
import { expect, it } from 'vitest'
import { phonesIn } from './phones'

it.each([
  ['0571-80002003张工，13800000001', ['0571-80002003', '13800000001']],
  ['李工 010-1234567 / 021-12345678', ['010-1234567', '021-12345678']],
  ['138000000012', ['13800000001']],
  ['12345-12345678', ['2345-12345678']],
  ['138 0000 0001', []],
  ['１３８００００００００１', []],
  [undefined, []],
])('finds in %s the numbers %j', (text, numbers) => expect(phonesIn(text)).toEqual(numbers))
