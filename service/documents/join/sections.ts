/** Headers and footers that show nothing: a part without its own would go on with those of the part before. */
export const BLANK_FOOT = 'blankFooter'
export const blanks = [['blankHeader', 'header', 'hdr'], [BLANK_FOOT, 'footer', 'ftr']] as const
export const BLANK = '<w:p><w:pPr><w:spacing w:before="0" w:after="0" w:line="20" w:lineRule="exact"/></w:pPr></w:p>'

export const SECTION = /<w:sectPr(?: [^>]*)?>[^]*?<\/w:sectPr>/g

/** A text that begins with a table around which text flows. Some programs show such a table on the page before when nothing stands above it. */
const FLOATING_FIRST = /^(?:\s|<w:bookmark[^>]*>)*<w:tbl>\s*<w:tblPr>(?:(?!<\/w:tblPr>)[^])*<w:tblpPr /

interface Place {
  first: boolean
  last: boolean
  /** Whether even pages have headers of their own, in this part, and in any part. */
  evenPages: boolean
  anyEvenPages: boolean
}

/** A part's text whose sections keep their pages, headers and footers among those of other parts. */
export function placed(body: string, { first, last, evenPages, anyEvenPages }: Place): string {
  const whole = withSection(body.replace(/<w:sectPr((?: [^>]*?)?)\/>/g, '<w:sectPr$1></w:sectPr>'))
  const bare = blanks.filter(([, kind]) => !whole.includes(`<w:${kind}Reference `))
  let begun = first
  const sections = whole.replace(SECTION, (section) => {
    let placed = anyEvenPages && !evenPages ? alikeOnEvenPages(section) : section
    if (!begun) placed = onNewPage(placed)
    if (!first) {
      for (const [, kind] of bare) placed = placed.replace(new RegExp(`( w:${kind}=)"\\d+"`), '$1"0"')
      placed = placed.replace(/<w:pgNumType [^>]*>/, countedOn)
    }
    begun = true
    return placed
  })
  const text = last ? sections : withinLastParagraph(sections)
  return !first && FLOATING_FIRST.test(text) ? BLANK + text : text
}

function withSection(body: string): string {
  return /<\/w:sectPr>\s*$/.test(body) ? body : `${body}<w:sectPr></w:sectPr>`
}

function onNewPage(section: string): string {
  const missing = blanks.flatMap(([id, kind]) => ['default', 'first', 'even']
    .filter(page => !new RegExp(`<w:${kind}Reference [^>]*w:type="${page}"`).test(section))
    .map(page => `<w:${kind}Reference w:type="${page}" r:id="${id}"/>`))
  return section.replace(/<w:sectPr[^>]*>/, `$&${missing.join('')}`).replace(/<w:type w:val="(?:continuous|nextColumn)"\/>/, '')
}

/** Page numbers go on from the part before, also in their format: only dashes around them and Chinese numbers stay. */
function countedOn(numbers: string): string {
  return numbers.replace(/ w:start="[^"]*"| w:fmt="(?:upper|lower)(?:Roman|Letter)"/g, '')
}

function alikeOnEvenPages(section: string): string {
  return section.replace(/<w:(?:header|footer)Reference [^>]*w:type="even"[^>]*>/g, '')
    .replace(/<w:(?:header|footer)Reference [^>]*w:type="default"[^>]*>/g, tag => tag + tag.replace('"default"', '"even"'))
}

/** Only a document's last section is described after its text, all others within their last paragraph. */
function withinLastParagraph(body: string): string {
  const start = body.lastIndexOf('<w:sectPr')
  const text = body.slice(0, start)
  const section = body.slice(start).trim()
  const paragraph = /<\/w:p>\s*(?:<w:(?:bookmarkEnd|permEnd) [^>]*>\s*)*$/.test(text) ? lastParagraph(text) : -1
  if (paragraph < 0) return `${text}<w:p><w:pPr>${section}</w:pPr></w:p>`
  const content = text.indexOf('>', paragraph) + 1
  // A paragraph in a frame would move to the next page if it described the section.
  if (/^<w:pPr>(?:(?!<\/w:pPr>)[^])*<w:framePr /.test(text.slice(content))) return `${text}<w:p><w:pPr>${section}</w:pPr></w:p>`
  // The last paragraph ends a section already, so nothing stands in the one behind it.
  if (/^<w:pPr>(?:(?!<\/w:pPr>)[^])*<w:sectPr/.test(text.slice(content))) return text
  if (!text.startsWith('<w:pPr>', content)) return `${text.slice(0, content)}<w:pPr>${section}</w:pPr>${text.slice(content)}`
  const at = text.indexOf('</w:pPr>', content)
  return text.slice(0, at) + section + text.slice(at)
}

/** Where the last paragraph begins that lies in no other: text boxes have paragraphs, too. */
function lastParagraph(text: string): number {
  let depth = 0
  let last = -1
  for (const { 0: tag, index } of text.matchAll(/<w:p(?: [^>]*)?>|<\/w:p>/g)) {
    if (tag.endsWith('/>')) continue
    if (tag === '</w:p>') depth -= 1
    else if (depth++ === 0) last = index
  }
  return last
}
