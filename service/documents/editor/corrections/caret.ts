import type { Corrections } from './correction'

export const clicks: Corrections = {
  'Whoever clicks into a table of contents would write into the heading that it leads to, or where the caret stands': [{
    given: 'let{pagesLayer:t}=e;function n(){return e.container.closest(".docx-editor__scroll-container")}',
    place: 'if(b.kind==="internal"){b.anchor&&i(b.anchor);return}',
    instead: 'if(b.kind==="internal"){t.contentEditable==="false"&&b.anchor&&i(b.anchor);return}',
  }, {
    given: 'n.setPointerCapture(N.pointerId)',
    place: 'N.preventDefault();return}if(Je()===2',
    instead: 'N.preventDefault(),n.contentEditable==="false"||N.ctrlKey||N.metaKey||n.blur();return}if(Je()===2',
  }],
  'Whoever clicks from a header into the text would write elsewhere': [{
    given: 'let z=e.layout(),X=p(N.clientX,N.clientY)',
    place: 'e.exitHeaderFooter?.(true),e.focus();return}',
    instead: 'e.exitHeaderFooter?.(true),e.focus(),z=e.layout()}',
  }],
}

export const updatedContents: Corrections = {
  'Whoever updates a table of contents would go on in the heading of the first chapter': [{
    place: 'let te=Q.map(Ie=>Ie.blockId),pe=k8(L);',
    instead: 'let te=Q.map(Ie=>Ie.blockId),pe=ir(a.part(),D.head)?k8(L):it();',
  }],
}

export const wordEnds: Corrections = {
  'A Chinese word would reach as far as the next comma, and a sum end at its own': [{
    place: 'function lp(e,t,n,r=Wee){',
    instead: 'function lp(e,t,n,r=Wee){r=corrected.withWordEnds(r,e);e=corrected.joinWords(e);',
  }, {
    place: 'function Ky(e,t,n){',
    instead: 'function Ky(e,t,n){n=corrected.withWordEnds(n,e);e=corrected.joinWords(e);',
  }, {
    given: 'function Td(e,t,n){let r=t>0?e[t-1]:void 0',
    place: 'Ed=/[\\p{L}\\p{N}_]/u',
    instead: 'Ed=/(?!\\p{Script=Han})[\\p{L}\\p{N}_]/u',
  }],
}

const words = new Intl.Segmenter('zh', { granularity: 'word' })

/** The places where the caret stops in a line, and those between Chinese words, which no blank parts. */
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
 * A line in which 12,000.00 is a single word: half of a sum, replaced by a whole one, would be printed as a wrong one.
 * Rare letters (𠮷), and what chooses the shape of one (葛󠄀), count as letters there.
 */
export const joinWords = (line: string): string => line.replace(/(?<=\d)[.,](?=\d)/g, '0').replace(/[\u{20000}-\u{3FFFF}\u{E0100}-\u{E01EF}]/gu, '00')
