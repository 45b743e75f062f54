/*
 * Treats a character that is stored as several UTF-16 units as one letter. Arrow keys no longer
 * stop inside it, and where $deletionOfField has no answer, wholeLetter supplies a deletion of the
 * whole and the caret's place after it.
 */
import type { Corrections } from './correction'
import type { Place, Range } from './document'

export const rareLetters: Corrections = {
  'An arrow key would stop within a rare letter (𠮷), and what is typed there be lost': [{
    place: 'function $isNoStop($line,$offset,…){for(let $words of …)if(…$words.text.length!==$words.range.end-$words.range.start))return',
    instead: 'function $isNoStop($line,$offset,…){for(let $words of …)if(…$words.text.length!==$words.range.end-$words.range.start'
      + '||!$letterEnds($words).includes($offset-$words.range.start)))return',
  }],
  'Backspace and Delete would refuse a rare letter, of which they take the half': [{
    place: 'let $deletion=$deletionOfField($direction,$place=>…);if($deletion?.kind==="select")',
    instead: 'let $deletion=$deletionOfField($direction,$place=>…)??corrected.wholeLetter($direction,$selection,$textOf);if($deletion?.kind==="select")',
  }],
}

const letters = new Intl.Segmenter('zh')

/** How to delete the character before or behind the caret, if it is stored as several. */
export function wholeLetter(direction: 'backward' | 'forward', { anchor, head }: Range, textOf: (paragraphId: string) => string) {
  const { paragraphId, offset } = head
  if (anchor.paragraphId !== paragraphId || anchor.offset !== offset) return null
  // Before the first letter or behind the last there is no segment, so null leaves the key to the
  // usual code, as does a letter of a single unit.
  const letter = letters.segment(textOf(paragraphId)).containing(direction === 'backward' ? offset - 1 : offset)
  if (!letter || letter.segment.length === 1) return null
  const start = letter.index
  const collapseTo: Place = { paragraphId, offset: start }
  // In "a𠮷" with the caret at 3, Backspace looks at unit 2, finds the letter that begins at 1,
  // deletes 1 to 3 and puts the caret at 1.
  return { ops: [{ op: 'deleteText', paragraphId, start, end: start + letter.segment.length }], collapseTo }
}
