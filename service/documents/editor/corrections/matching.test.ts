/*
 * Runs `correct` on short code strings, without the library itself. The table pins what places and
 * replacements can express, one successful correction per row; the last test pins how corrections
 * that can't be made are reported and left out.
 */
import { expect, it } from 'vitest'
import { correct } from './matching'

/**
 * Keyed by the name without its `$`. The code below has nothing of the shape `missing`, so that
 * name stays unresolved.
 */
const shapes = { lengthOf: 'function $lengthOf($text){return $text.length}', missing: 'function $missing(){}' }

it.each([
  ['a $name, which stands for one and the same name throughout', 'a(b,c);a(b,b);', 'a($one,$one)', 'a($one,0)', 'a(b,c);a(b,0);'],
  ['a $name, which stands for a whole name, also one with a "$" in it', 'ab=x$1.end;b=x.end', ';$to=$from.end', ';$from.end=$to', 'ab=x$1.end;x.end=b'],
  ['"…" for short pieces of code, which stay in their order', 'f(1+2,"a",[3])', 'f(…,"a",…)', 'f(…,own,…)', 'f(1+2,own,[3])'],
  ['template strings with expressions in them', 'x=`<b>${e}</b>`', '<b>${$text}</b>', '<i>${$text}$1</i>', 'x=`<i>${e}$1</i>`'],
  ['a place whose lines a minifier has broken', 'if(\na)return\nb("x\\\n-y")', 'if($test)return $act("x-y")', '$act($test)', 'b(a)'],
  ['the name of a function that only its replacement uses', 'function z(e){return e.length}g(1)', 'g(1)', 'g($lengthOf(1))', 'function z(e){return e.length}g(z(1))'],
])('a correction of the editor\'s library may have %s', (_, code, place, instead, corrected) => {
  expect(correct(code, [{ place, instead }], shapes).corrected).toBe(corrected)
})

it('says which corrections don\'t fit the library, and leaves those out', () => {
  // `f($one)` fits twice and `i()` nowhere. `h($one` covers 15 to 18, so `$one,b)`, starting at
  // 17, overlaps it.
  const corrections = [
    { place: 'f($one)', instead: '' },
    { place: 'g(', instead: '$missing($other,…' },
    { place: 'h($one', instead: 'h(0' },
    { place: '$one,b)', instead: '' },
    { place: 'i()', instead: '' },
  ]
  const { corrected, findings } = correct('f(a);f(b);g(c);h(a,b)', corrections, shapes)
  expect(corrected).toBe('f(a);f(b);g(c);h(0,b)')
  // Findings are matched by object identity. An ambiguous place yields two findings without a
  // misfit, an absent one yields none.
  expect(corrections.map(each => findings.filter(({ correction }) => correction === each).map(({ misfit }) => misfit)))
    .toEqual([[undefined, undefined], ['nothing found for $missing $other …'], [undefined], ['overlaps another one'], []])
})
