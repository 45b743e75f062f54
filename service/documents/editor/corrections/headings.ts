import type { Corrections } from './correction'
import { childOf, endsSection, type Part } from './document'

export const headingsBelow: Corrections = {
  'A heading would lose its look with the empty line above it': [{
    place: '"survivor missing"};let $newId=$idsFor($part),$joined=$withEndOf($line,$next,$newId),',
    instead: '"survivor missing"};let $newId=$idsFor($part),$joined=corrected.likeNext($line,$lengthOf($line),$next)??$withEndOf($line,$next,$newId),',
  }],
}

/** A line together with the next one, in the look of that if the line itself was empty (`length` 0) and ends no section. */
export function likeNext(line: Part, length: number, next: Part): Part | undefined {
  const look = childOf(line, 'pPr')
  if (length || endsSection(line)) return undefined
  return { ...line, children: [childOf(next, 'pPr'), ...line.children ?? []].filter(part => part && part !== look) as Part[] }
}
