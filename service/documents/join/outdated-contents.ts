import { isWellFormed, startBefore } from '../word/xml'
import { CONTENTS, isEmptyTable } from './contents'
import { RUN } from './fields'
import { ownContents } from './own-contents'
import { placesIn, type PartText } from './part-text'
import { SECTION } from './sections'

/** The bookmarks to which the table of contents of an earlier bid leads. Each bid names them anew. */
const EARLIER = /_Contents\d+/g

/** What a line in the table of contents of an earlier bid begins with. The table has no field around it, but some programs write links as fields. */
const LINK = `(?:<w:hyperlink [^>]*w:anchor="|${RUN}<w:fldChar w:fldCharType="begin"[^>]*/></w:r>${RUN}<w:instrText(?: [^>]*)?>\\s*HYPERLINK \\\\l "?)`
const LINE = `${LINK}${EARLIER.source}(?:(?!</w:p>)[^])*(?:</w:hyperlink>|"end"/></w:r>)`
const LINES = new RegExp(`${LINE}(?:(?:(?!<w:(?:t|br|sectPr)[ >])[^])*?${LINE})*`, 'g')

const EMPTY = '<w:p><w:fldSimple w:instr=" TOC \\o "></w:fldSimple></w:p>'

/** What else a paragraph may hold beside the table: words, pictures, page breaks and sections. */
const MORE = /<(?:w:(?:t|drawing|pict|object|sectPr)[ >]|mc:AlternateContent[ >]|w:br |w:pageBreakBefore\/)/

interface Table {
  from: number
  to: number
  /** The bookmarks that the table's lines lead to. */
  places: string[]
}

/**
 * Finds a part whose table of contents was filled before all other parts stood beside it, and gives its text with an empty table instead. Such a table leads
 * to nothing that follows in its own part, and lacks a chapter of the parts behind.
 */
export function withoutOutdatedLines(parts: readonly PartText[]): { part: PartText, text: string } | undefined {
  for (const [index, part] of parts.entries()) {
    for (const { from, to, places } of tablesIn(part.text)) {
      const { before, behind } = around(part.text, from, to)
      if (placesIn(behind).some(name => places.includes(name)) || chaptersIn(part, behind).length) continue
      const isListed = (chapter: string) => placesIn(chapter).some(name => places.includes(name) && !name.match(EARLIER))
      if (parts.slice(index + 1).flatMap(other => chaptersIn(other)).every(isListed)) continue
      const text = before + EMPTY + behind
      const texts = parts.map(other => other === part ? before + behind : other.text)
      if (isWellFormed(text) && !texts.some(each => paragraphsOf(each).some(isEmptyTable))) return { part, text }
    }
  }
  return undefined
}

function tablesIn(text: string): Table[] {
  const fields = ownContents(text).filter(({ instruction }) => CONTENTS.test(instruction)).map(({ marks, places }) => {
    const { 0: end, index } = marks.at(-1)!
    return { from: startBefore(text, 'w:r', marks[0].index), to: index + end.length + '</w:r>'.length, places }
  })
  const lines = Array.from(text.matchAll(LINES), ({ 0: lines, index }) => ({ from: index, to: index + lines.length, places: lines.match(EARLIER)! }))
  return [...fields, ...lines]
}

/** What stands before and behind a table of contents. What else its first and last paragraphs hold gets paragraphs of its own. */
function around(text: string, from: number, to: number): { before: string, behind: string } {
  const [first, last] = [from, to].map(at => startBefore(text, 'w:p', at))
  const end = text.indexOf('</w:p>', to) + '</w:p>'.length
  const begun = text.slice(first, from)
  // If the table begins and ends in one paragraph, a section that ends there ends behind the table.
  const head = `${first === last ? begun.replace(SECTION, '') : begun}</w:p>`
  const tail = (/^<w:p(?: [^>]*)?>(?:<w:pPr>(?:(?!<\/w:pPr>)[^])*<\/w:pPr>)?/.exec(text.slice(last))?.[0] ?? '') + text.slice(to, end)
  return { before: text.slice(0, first) + (MORE.test(head) ? head : ''), behind: (MORE.test(tail) ? tail : '') + text.slice(end) }
}

function chaptersIn(part: PartText, text = part.text): string[] {
  return paragraphsOf(text).filter(paragraph => /<w:t[ >]/.test(paragraph) && part.levelOf(paragraph) === 1)
}

function paragraphsOf(text: string): string[] {
  return text.split(/(?<=<\/w:p>)/)
}
