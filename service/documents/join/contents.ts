import { roomAt } from '../word/page'
import { attribute } from '../word/xml'
import type { Joined } from './joined'
import { listPlace } from './numbering'

const DEEPEST = 2
const INDENT = 240

/** Lists of figures are such fields, too. */
const CONTENTS = /TOC (?![^<]*\\[ac] )\\/

const STYLE = /<w:pStyle [^>]*>/g

/** Text boxes, and what old programs show in their place. */
const BOX = /<mc:Fallback>[^]*?<\/mc:Fallback>|<w:txbxContent>[^]*?<\/w:txbxContent>/g

/** A page break in a heading, before its words. */
const BREAK = /(<w:pStyle [^>]*>(?:<w:keep\w+[^>]*>)*)((?:(?!<\/w:pPr>|<w:pageBreakBefore)[^])*<\/w:pPr>(?:<w:bookmark[^>]*>)*<w:r(?: [^>]*)?>(?:<w:rPr>(?:(?!<\/w:rPr>)[^])*<\/w:rPr>)?)<w:br w:type="page"\/>/

const FIELD = /<w:fldSimple [^]*<\/w:fldSimple>|<w:r(?: [^>]*)?>(?:(?!<\/w:r>)[^])*"begin"[^]*"end"[^]*?<\/w:r>/

/**
 * Lists the headings of the whole document where a part has an empty table of contents. Only a program that lays out pages knows their numbers, so these
 * are fields that get them at opening, and so are the numbers that headings have from a list. A table that is one field itself would keep its first
 * numbers in some programs.
 */
export function withContents(body: string, { styles, numbering }: Pick<Joined, 'styles' | 'numbering'>): string {
  const levelOf = (tag: string) => styles.levels.get(attribute(tag, 'w:val')) ?? DEEPEST + 1
  // A heading may have text boxes beside it, with words of their own.
  const hidden: string[] = []
  const open = body.replace(BOX, box =>
    box.startsWith('<w:') && (CONTENTS.test(box) || box.match(STYLE)?.some(tag => levelOf(tag) <= DEEPEST)) ? box : `<hidden${hidden.push(box)}/>`)
  const paragraphs = open.split(/(?<=<\/w:p>)/)
  const place = paragraphs.findIndex(each => CONTENTS.test(each) && isWholeField(each))
  if (place < 0) return body
  const headings: { name: string, level: number, text: string, behindNumber?: string }[] = []
  // A part may be taken from an earlier bid, with the names that its headings got there.
  const taken = Math.max(0, ...Array.from(body.matchAll(/_Contents(\d+)/g), ([, number]) => Number(number)))
  const named = paragraphs.map((whole) => {
    const [style] = whole.match(STYLE) ?? []
    const text = Array.from(whole.matchAll(/<w:t(?: [^>]*)?>([^<]*)|<w:(?:tab|br)\/>/g), ([, words = ' ']) => words).join('')
    if (!style || levelOf(style) > DEEPEST || !text.trim()) return whole
    // With the break in it, a heading begins on the page before.
    const each = whole.replace(BREAK, '$1<w:pageBreakBefore/>$2')
    const name = `_Contents${taken + headings.length + 1}`
    const begin = each.indexOf('</w:pPr>', each.indexOf(style)) + '</w:pPr>'.length
    const list = listPlace(each.slice(each.indexOf(style), begin), styles.lists.get(attribute(style, 'w:val')))
    headings.push({ name, level: levelOf(style), text, behindNumber: numbering.behindNumber(list) })
    const id = `w:id="${1_000_000 + headings.length}"`
    // Around the text: some programs find nothing at an empty one.
    return `${each.slice(0, begin)}<w:bookmarkStart ${id} w:name="${name}"/>${each.slice(begin, -'</w:p>'.length)}<w:bookmarkEnd ${id}/></w:p>`
  })
  const { width } = roomAt(open, paragraphs.slice(0, place).join('').length)
  const start = Math.max(named[place].lastIndexOf('<w:p>'), named[place].lastIndexOf('<w:p '))
  const entries = headings.map(({ name, level, text, behindNumber }) => paragraph(
    `<w:tabs><w:tab w:val="right" w:leader="dot" w:pos="${width}"/></w:tabs><w:spacing w:line="360" w:lineRule="exact"/><w:ind w:left="${(level - 1) * INDENT}"/>`,
    `<w:hyperlink w:anchor="${name}">${behindNumber === undefined ? '' : field(`REF ${name} \\n \\h`)}`
    + `<w:r><w:t xml:space="preserve">${behindNumber ?? ''}${text}</w:t></w:r><w:r><w:tab/></w:r>${field(`PAGEREF ${name} \\h`)}</w:hyperlink>`))
  // Whatever else the paragraph has stays: words that were written beside the table, or a section that ends there.
  const rest = named[place].slice(start).replace(FIELD, '')
  named[place] = named[place].slice(0, start) + entries.join('') + (/<w:t[ >]|<w:sectPr/.test(rest) ? rest : '')
  return named.join('').replace(/<hidden(\d+)\/>/g, (_mark, number) => hidden[number - 1])
}

/** The first line of a table that has its lines already begins a field that ends below. */
function isWholeField(paragraph: string): boolean {
  const count = (type: string) => paragraph.split(`w:fldCharType="${type}"`).length
  return paragraph.includes('<w:fldSimple ') || (count('end') > 1 && count('begin') === count('end'))
}

function paragraph(look: string, content = ''): string {
  return `<w:p><w:pPr>${look}</w:pPr>${content}</w:p>`
}

function field(instruction: string): string {
  const mark = (type: string, more = '') => `<w:r><w:fldChar w:fldCharType="${type}"${more}/></w:r>`
  return `${mark('begin', ' w:dirty="true"')}<w:r><w:instrText xml:space="preserve"> ${instruction} </w:instrText></w:r>${mark('separate')}<w:r><w:t/></w:r>${mark('end')}`
}
