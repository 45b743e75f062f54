import { roomAt } from '../word/page'
import { attribute } from '../word/xml'

const DEEPEST = 2
const INDENT = 240

/** Lists of figures are such fields, too. */
const CONTENTS = /TOC (?![^<]*\\[ac] )\\/

const FIELD = /<w:fldSimple [^]*<\/w:fldSimple>|<w:r(?: [^>]*)?>(?:(?!<\/w:r>)[^])*"begin"[^]*"end"[^]*?<\/w:r>/

/**
 * Lists the headings of the whole document where a part has an empty table of contents. Only a program that lays out pages knows their numbers, so these
 * are fields that get them at opening. A table that is one field itself would keep its first numbers in some programs.
 */
export function withContents(body: string, levels: ReadonlyMap<string, number>): string {
  const paragraphs = body.split(/(?<=<\/w:p>)/)
  const place = paragraphs.findIndex(each => CONTENTS.test(each) && isWholeField(each))
  if (place < 0) return body
  const headings: { name: string, level: number, text: string }[] = []
  // A part may be taken from an earlier bid, with the names that its headings got there.
  const taken = Math.max(0, ...Array.from(body.matchAll(/_Contents(\d+)/g), ([, number]) => Number(number)))
  const named = paragraphs.map((each) => {
    const level = levels.get(attribute(/<w:pStyle [^>]*>/.exec(each)?.[0] ?? '', 'w:val')) ?? DEEPEST + 1
    const text = Array.from(each.matchAll(/<w:t(?: [^>]*)?>([^<]*)/g), ([, words]) => words).join('')
    if (level > DEEPEST || !text.trim()) return each
    const name = `_Contents${taken + headings.length + 1}`
    headings.push({ name, level, text })
    const mark = `<w:bookmarkStart w:id="${1_000_000 + headings.length}" w:name="${name}"/><w:bookmarkEnd w:id="${1_000_000 + headings.length}"/>`
    return each.replace('</w:pPr>', `$&${mark}`)
  })
  const { width } = roomAt(body, paragraphs.slice(0, place).join('').length)
  const start = Math.max(named[place].lastIndexOf('<w:p>'), named[place].lastIndexOf('<w:p '))
  const entries = headings.map(({ name, level, text }) => paragraph(
    `<w:tabs><w:tab w:val="right" w:leader="dot" w:pos="${width}"/></w:tabs><w:spacing w:line="360" w:lineRule="exact"/><w:ind w:left="${(level - 1) * INDENT}"/>`,
    `<w:hyperlink w:anchor="${name}"><w:r><w:t xml:space="preserve">${text}</w:t></w:r><w:r><w:tab/></w:r>${pageOf(name)}</w:hyperlink>`))
  // Whatever else the paragraph has stays: words that were written beside the table, or a section that ends there.
  const rest = named[place].slice(start).replace(FIELD, '')
  named[place] = named[place].slice(0, start) + entries.join('') + (/<w:t[ >]|<w:sectPr/.test(rest) ? rest : '')
  return named.join('')
}

/** The first line of a table that has its lines already begins a field that ends below. */
function isWholeField(paragraph: string): boolean {
  const count = (type: string) => paragraph.split(`w:fldCharType="${type}"`).length
  return paragraph.includes('<w:fldSimple ') || (count('end') > 1 && count('begin') === count('end'))
}

function paragraph(look: string, content = ''): string {
  return `<w:p><w:pPr>${look}</w:pPr>${content}</w:p>`
}

function pageOf(bookmark: string): string {
  const mark = (type: string, more = '') => `<w:r><w:fldChar w:fldCharType="${type}"${more}/></w:r>`
  return `${mark('begin', ' w:dirty="true"')}<w:r><w:instrText xml:space="preserve"> PAGEREF ${bookmark} \\h </w:instrText></w:r>${mark('separate')}<w:r><w:t/></w:r>${mark('end')}`
}
