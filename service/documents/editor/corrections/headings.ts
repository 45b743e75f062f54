import type { Corrections } from './correction'
import { childOf, endsSection, type Part } from './document'

export const headingsBelow: Corrections = {
  'A heading would lose its look with the empty line above it': [{
    place: '"survivor missing"};let $newId=$idsFor($part),$joined=$withEndOf($line,$next,$newId),',
    instead: '"survivor missing"};let $newId=$idsFor($part),$joined=corrected.likeNext($line,$lengthOf($line),$next)??$withEndOf($line,$next,$newId),',
  }],
}

/** An empty line (`length` 0) in the look of the next one, which is about to join it. Nothing for a line that holds text or ends a section. */
export function likeNext(line: Part, length: number, next: Part): Part | undefined {
  const look = childOf(line, 'pPr')
  if (length || endsSection(line)) return undefined
  return { ...line, children: [childOf(next, 'pPr'), ...line.children ?? []].filter(part => part && part !== look) as Part[] }
}
