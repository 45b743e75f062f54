import { roomAt } from '../word/page'
import { attribute, escape, startBefore } from '../word/xml'
import type { Joined } from './joined'
import { listPlace } from './numbering'
import { outlineLevel } from './styles'

const DEEPEST = 2
const INDENT = 240

/** What tells the field of a table of contents from that of a list of figures. */
export const CONTENTS = /TOC (?![^<]*\\[ac] )\\/

/** Two blanks as wide as figures, so that a page's number has its room before it is known. Some programs show a 0 where there is nothing. */
const UNKNOWN_PAGE = '<w:t>\u2007\u2007</w:t>'

const STYLE = /<w:pStyle [^>]*>/g

/** Text boxes, and what old programs show in their place. */
const BOX = /<mc:Fallback>[^]*?<\/mc:Fallback>|<w:txbxContent>[^]*?<\/w:txbxContent>/g

/** A page break in a paragraph, before its words. */
const BREAK = /(<w:pPr>(?:<w:pStyle [^>]*>)?(?:<w:keep\w+[^>]*>)*)((?:(?!<\/w:pPr>|<w:pageBreakBefore)[^])*<\/w:pPr>(?:<w:bookmark[^>]*>)*<w:r(?: [^>]*)?>(?:<w:rPr>(?:(?!<\/w:rPr>)[^])*<\/w:rPr>)?)<w:br w:type="page"\/>/

/** What WPS writes where a paragraph doesn't begin a page by itself. */
const NO_BREAK = /<w:pageBreakBefore w:val="(?:0|false|off)"\/>/

const FIELD = /<w:fldSimple [^]*<\/w:fldSimple>|<w:r(?: [^>]*)?>(?:(?!<\/w:r>)[^])*"begin"[^]*"end"[^]*?<\/w:r>/

/** Where a run begins that has words or a picture. */
const SEEN = /<w:r(?: [^>]*)?>(?=(?:(?!<\/w:r>)[^])*?(?:<w:t(?: [^>]*)?>\s*[^\s<]|<(?:w:drawing|w:pict|w:object|mc:AlternateContent)[ />]))/

interface Entry {
  name: string
  level: number
  text: string
  behindNumber?: string
}

/**
 * Fills an empty table of contents with the headings of all parts, and the names of those parts behind it that have no headings. Page numbers are fields,
 * since only a program that lays out pages knows them: it fills them at opening, and so it does with the numbers that headings have from a list. A table that
 * is one field itself would keep its first numbers in some programs. `onlyBehind` leaves out the headings before the table.
 */
export function withContents(parts: readonly { name: string, text: string }[], { styles, numbering }: Pick<Joined, 'styles' | 'numbering'>, onlyBehind = false): string {
  const styleOf = (paragraph: string) => attribute(paragraph.match(STYLE)?.[0] ?? '', 'w:val')
  const levelByStyle = (paragraph: string) => styles.levels.get(styleOf(paragraph))
  const isListed = (level = DEEPEST + 1) => level <= DEEPEST
  // A heading may have text boxes beside it, with words of their own.
  const hidden: string[] = []
  const texts = parts.map(({ text }) => text.replace(BOX, box =>
    box.startsWith('<w:') && (CONTENTS.test(box) || box.match(STYLE)?.some(tag => isListed(levelByStyle(tag)))) ? box : `<hidden${hidden.push(box)}/>`)
    .split(/(?<=<\/w:p>)/))
  const placePart = texts.findIndex(paragraphs => paragraphs.some(isEmptyTable))
  if (placePart < 0) return parts.map(({ text }) => text).join('')
  const place = texts[placePart].findIndex(isEmptyTable)
  const isLeftOut = (part: number, index: number) => onlyBehind && (part < placePart || (part === placePart && index < place))

  const entries: Entry[] = []
  // A part may be taken from an earlier bid, with the bookmarks that its headings got there.
  const taken = Math.max(0, ...parts.flatMap(({ text }) => Array.from(text.matchAll(/_Contents(\d+)/g), ([, number]) => Number(number))))
  function listed(paragraph: string, begin: number, entry: Omit<Entry, 'name'>): string {
    const name = `_Contents${taken + entries.length + 1}`
    entries.push({ name, ...entry })
    return withPlace(paragraph, begin, name, String(1_000_000 + entries.length))
  }

  function heading(paragraph: string, level: number | undefined): string {
    if (!level || !isListed(level)) return paragraph
    const text = Array.from(paragraph.matchAll(/<w:t(?: [^>]*)?>([^<]*)|<w:(?:tab|br)\/>/g), ([, words = ' ']) => words).join('')
    if (!text.trim()) return paragraph
    const each = onOwnPage(paragraph)
    const told = each.search(/<w:(?:pStyle|outlineLvl) /)
    const begin = each.indexOf('</w:pPr>', told) + '</w:pPr>'.length
    const list = listPlace(each.slice(each.lastIndexOf('<w:pPr>', told), begin), styles.lists.get(styleOf(each)))
    return listed(each, begin, { level, text, behindNumber: numbering.behindNumber(list) })
  }

  const named = texts.map((paragraphs, part) => {
    const { length } = entries
    for (const levelOf of [levelByStyle, outlineLevel]) {
      const marked = paragraphs.map((each, index) => isLeftOut(part, index) ? each : heading(each, levelOf(each)))
      if (entries.length > length) return marked
    }
    const first = part > placePart ? paragraphs.findIndex(each => SEEN.test(each)) : -1
    if (first < 0) return paragraphs
    const begun = onOwnPage(paragraphs[first].replace(/<w:p(?: [^>]*)?>(?=<w:r[ >])/, '$&<w:pPr></w:pPr>'))
    return paragraphs.with(first, listed(begun, begun.search(SEEN), { level: 1, text: escape(parts[part].name) }))
  })
  const paragraphs = named[placePart]
  const open = texts[placePart]
  const { width } = roomAt(open.join(''), open.slice(0, place).join('').length)
  const start = startBefore(paragraphs[place], 'w:p')
  const lines = entries.map(({ name, level, text, behindNumber }) => paragraph(
    `<w:tabs><w:tab w:val="right" w:leader="dot" w:pos="${width}"/></w:tabs><w:spacing w:line="360" w:lineRule="exact"/><w:ind w:left="${(level - 1) * INDENT}"/>`,
    `<w:hyperlink w:anchor="${name}">${behindNumber === undefined ? '' : field(`REF ${name} \\n \\h`)}`
    + `<w:r><w:t xml:space="preserve">${behindNumber ?? ''}${text}</w:t></w:r><w:r><w:tab/></w:r>${field(`PAGEREF ${name} \\h`, UNKNOWN_PAGE)}</w:hyperlink>`))
  // Whatever else the paragraph has stays: words that were written beside the table, or a section that ends there.
  const rest = paragraphs[place].slice(start).replace(FIELD, '')
  paragraphs[place] = paragraphs[place].slice(0, start) + lines.join('') + (/<w:t[ >]|<w:sectPr/.test(rest) ? rest : '')
  return named.flat().join('').replace(/<hidden(\d+)\/>/g, (_mark, number) => hidden[number - 1])
}

/** Has a paragraph begin its page by its look: with a page break before its words, it would begin on the page before them. */
function onOwnPage(paragraph: string): string {
  const plain = paragraph.replace(NO_BREAK, '')
  return BREAK.test(plain) ? plain.replace(BREAK, '$1<w:pageBreakBefore/>$2') : paragraph
}

/** Puts a bookmark around a paragraph's content from `begin` on: some programs don't find an empty one. */
export function withPlace(paragraph: string, begin: number, name: string, id: string): string {
  return `${paragraph.slice(0, begin)}<w:bookmarkStart w:id="${id}" w:name="${name}"/>${paragraph.slice(begin, -'</w:p>'.length)}<w:bookmarkEnd w:id="${id}"/></w:p>`
}

export function isEmptyTable(paragraph: string): boolean {
  return CONTENTS.test(paragraph) && isWholeField(paragraph)
}

/** Whether a field ends in the paragraph that it begins in. That of a filled table of contents ends below the table's lines. */
function isWholeField(paragraph: string): boolean {
  const count = (type: string) => paragraph.split(`w:fldCharType="${type}"`).length
  return paragraph.includes('<w:fldSimple ') || (count('end') > 1 && count('begin') === count('end'))
}

function paragraph(look: string, content = ''): string {
  return `<w:p><w:pPr>${look}</w:pPr>${content}</w:p>`
}

function field(instruction: string, shown = '<w:t/>'): string {
  const mark = (type: string, more = '') => `<w:r><w:fldChar w:fldCharType="${type}"${more}/></w:r>`
  return `${mark('begin', ' w:dirty="true"')}<w:r><w:instrText xml:space="preserve"> ${instruction} </w:instrText></w:r>${mark('separate')}<w:r>${shown}</w:r>${mark('end')}`
}
