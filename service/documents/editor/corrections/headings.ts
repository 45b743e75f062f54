import type { Corrections } from './correction'
import { childOf, endsSection, type Part } from './document'

export const headingsBelow: Corrections = {
  'A heading would lose its look with the empty line above it': [{
    given: 'let r=At(n);if(!Number.isInteger(t.offset)||t.offset<0||t.offset>r)return "offset-out-of-range"',
    place: 'x=$ue(f,o,p),g=Object.freeze(',
    instead: 'x=corrected.likeNext(f,At(f),o)??$ue(f,o,p),g=Object.freeze(',
  }],
}

/** A line of that length that takes in the next one: an empty one leaves that its look, unless a section ends there. */
export function likeNext(line: Part, length: number, next: Part): Part | undefined {
  const look = childOf(line, 'pPr')
  if (length || endsSection(line)) return undefined
  return { ...line, children: [childOf(next, 'pPr'), ...line.children ?? []].filter(part => part && part !== look) as Part[] }
}
