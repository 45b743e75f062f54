import { withInstructions } from './fields'

/** A formula's beginning, the field in it that gives a page number, and the number that this has shown: each in a line. */
const PAGE = /^=\n(?:PAGE|NUMPAGES|SECTIONPAGES)\b.*(?:\n.*)?$/im

/** The "-1" to be left out, together with the usual switch behind it: if that stayed, some programs would show the page number twice. */
const OFFSET = /^\s*[-+]\s*\d+\s*(?:\\\*\s*MERGEFORMAT\s*)?(?=\\|$)/i

/** "{={PAGE}-1}" doesn't count the cover of its own file. In the joined bid all pages count, so the "-1" is removed. */
export function withoutPageOffsets(xml: string): string {
  let last: string[] = []
  return withInstructions(xml, (instruction) => {
    const isBehindPage = PAGE.test(last.join('\n'))
    last = [...last.slice(-2), instruction.trim()]
    return isBehindPage ? instruction.replace(OFFSET, '') : instruction
  })
}
