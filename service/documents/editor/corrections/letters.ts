import type { Corrections } from './correction'
import type { Place, Range } from './document'

export const rareLetters: Corrections = {
  'An arrow key would stop within a rare letter (𠮷), and what is typed there be lost': [{
    place: 'r.text.length!==r.range.end-r.range.start))return  true;return  false}function Nee(',
    instead: 'r.text.length!==r.range.end-r.range.start||!K1(r).includes(t-r.range.start)))return  true;return  false}function Nee(',
  }],
  'Backspace and Delete would refuse a rare letter, of which they take the half': [{
    place: 'let R=T8(m,L=>$t.shown(L));',
    instead: 'let R=T8(m,L=>$t.shown(L))??corrected.wholeLetter(m,D,zt);',
  }],
}

const letters = new Intl.Segmenter('zh')

/** How to delete the letter before or behind the caret, if a text counts it as several. */
export function wholeLetter(direction: 'backward' | 'forward', { anchor, head }: Range, textOf: (paragraphId: string) => string) {
  const { paragraphId, offset } = head
  if (anchor.paragraphId !== paragraphId || anchor.offset !== offset) return null
  const letter = letters.segment(textOf(paragraphId)).containing(direction === 'backward' ? offset - 1 : offset)
  if (!letter || letter.segment.length === 1) return null
  const start = letter.index
  const collapseTo: Place = { paragraphId, offset: start }
  return { ops: [{ op: 'deleteText', paragraphId, start, end: start + letter.segment.length }], collapseTo }
}
