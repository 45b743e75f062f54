import { expect, it } from 'vitest'
import { correct } from './matching'

const shapes = { lengthOf: 'function $lengthOf($text){return $text.length}', missing: 'function $missing(){}' }

it.each([
  ['a $name, the same one throughout', 'a(b,c);a(b,b);', 'a($one,$one)', 'a($one,0)', 'a(b,c);a(b,0);'],
  ['a name as a whole, also one with a sign', 'ab=x$1.end;b=x.end', ';$to=$from.end', ';$from.end=$to', 'ab=x$1.end;x.end=b'],
  ['the short pieces that "…" stands for, in their order', 'f(1+2,"a",[3])', 'f(…,"a",…)', 'f(…,own,…)', 'f(1+2,own,[3])'],
  ['template strings with expressions in them', 'x=`<b>${e}</b>`', '<b>${$text}</b>', '<i>${$text}$1</i>', 'x=`<i>${e}$1</i>`'],
  ['a place in which a minifier has broken the line', 'if(\na)return\nb("x\\\n-y")', 'if($test)return $act("x-y")', '$act($test)', 'b(a)'],
  ['the name of a function that only the replacement uses', 'function z(e){return e.length}g(1)', 'g(1)', 'g($lengthOf(1))', 'function z(e){return e.length}g(z(1))'],
])('finds in the library\'s code %s', (_, code, place, instead, corrected) => {
  expect(correct(code, [{ place, instead }], shapes).corrected).toBe(corrected)
})

it('says which corrections don\'t fit the library, and leaves those out', () => {
  const corrections = [
    { place: 'f($one)', instead: '' },
    { place: 'g(', instead: '$missing($other,…' },
    { place: 'h($one', instead: 'h(0' },
    { place: '$one,b)', instead: '' },
    { place: 'i()', instead: '' },
  ]
  const { corrected, findings } = correct('f(a);f(b);g(c);h(a,b)', corrections, shapes)
  expect(corrected).toBe('f(a);f(b);g(c);h(0,b)')
  expect(corrections.map(each => findings.filter(({ correction }) => correction === each).map(({ misfit }) => misfit)))
    .toEqual([[undefined, undefined], ['nothing found for $missing $other …'], [undefined], ['overlaps another one'], []])
})
