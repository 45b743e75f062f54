import type { Corrections } from './correction'

export const clicks: Corrections = {
  'Whoever clicks into a table of contents would write into the heading that it leads to, or where the caret stood before': [{
    place: '"internal"){$link.anchor&&$goTo($link.anchor);return}…return $pages.addEventListener(',
    instead: '"internal"){$pages.contentEditable==="false"&&$link.anchor&&$goTo($link.anchor);return}…return $pages.addEventListener(',
  }, {
    place: '$press.preventDefault();return}if(…$pages.setPointerCapture($press.pointerId)',
    instead: '$press.preventDefault(),$pages.contentEditable==="false"||$press.ctrlKey||$press.metaKey||$pages.blur();return}if(…$pages.setPointerCapture($press.pointerId)',
  }],
  'Whoever clicks from a header into the text would write elsewhere': [{
    place: '($layout,$point,…$view.exitHeaderFooter?.(true),$view.focus();return}',
    instead: '($layout,$point,…$view.exitHeaderFooter?.(true),$view.focus(),$layout=$view.layout()}',
  }],
}

export const updatedContents: Corrections = {
  'Whoever updates a table of contents would go on in the heading of the first chapter': [{
    place: '=$beginningOf($contents);if($extent==="entire"',
    instead: '=$contentsAt($session.part(),$selection.head)?$beginningOf($contents):$selectionMark();if($extent==="entire"',
  }],
}

export const wordEnds: Corrections = {
  'A double click would mark Chinese as one word up to the next comma, and a sum (12,000.00) only up to its own': [{
    place: 'function $nextWordEnd($line,$start,$way,$stops=$none){let $isLetter=$at=>{',
    instead: 'function $nextWordEnd($line,$start,$way,$stops=$none){$stops=corrected.withWordEnds($stops,$line);$line=corrected.joinWords($line);let $isLetter=$at=>{',
  }, {
    place: 'function $wordAround($line,$place,$stops){let $isLetter=$at=>$isLetterAt($line,$at);',
    instead: 'function $wordAround($line,$place,$stops){$stops=corrected.withWordEnds($stops,$line);$line=corrected.joinWords($line);let $isLetter=$at=>$isLetterAt($line,$at);',
  }, {
    place: '$letterOfWord=/[\\p{L}\\p{N}_]/u',
    instead: '$letterOfWord=/(?!\\p{Script=Han})[\\p{L}\\p{N}_]/u',
  }],
}

const words = new Intl.Segmenter('zh', { granularity: 'word' })

/** The places where the caret stops in a line, and those between Chinese words, which no blanks separate. */
export function withWordEnds(stops: ReadonlySet<number>, line: string): ReadonlySet<number> {
  const ends = new Set(stops)
  let isBehindWord = false
  for (const { index, isWordLike = false } of words.segment(line)) {
    if (isBehindWord && isWordLike) ends.add(index)
    isBehindWord = isWordLike
  }
  return ends
}

/**
 * A line as the search for its words reads it, with an amount (12,000.00) as a single one: a double click would otherwise mark half of it.
 * Rare characters (𠮷), and the signs that choose a character's shape (葛󠄀), become digits there, which count as letters.
 */
export const joinWords = (line: string): string => line.replace(/(?<=\d)[.,](?=\d)/g, '0').replace(/[\u{20000}-\u{3FFFF}\u{E0100}-\u{E01EF}]/gu, '00')
