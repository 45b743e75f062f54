import { attribute, escape } from '../word/xml'
import { withPlace } from './contents'
import { MARK } from './fields'

interface Field {
  instruction: string
  marks: RegExpExecArray[]
  /** The bookmarks whose page numbers the field shows. */
  places: string[]
}

/** The tables of contents in a part's text that are filled already. */
export function ownContents(xml: string): Field[] {
  const open: Field[] = []
  const tables: Field[] = []
  for (const mark of xml.matchAll(MARK)) {
    const [, type, instruction = ''] = mark
    if (type === 'begin') open.push({ instruction: '', marks: [], places: [] })
    const field = open.at(-1)
    if (!field) continue
    field.marks.push(mark)
    field.instruction += instruction
    if (type !== 'end') continue
    open.pop()
    const place = /^\s*PAGEREF\s+"?([^\s"\\]+)/i.exec(field.instruction)?.[1]
    if (place) for (const around of open) around.places.push(place)
    if (/^\s*TOC\b/i.test(field.instruction) && field.places.length) tables.push(field)
  }
  return tables
}

/**
 * A heading that was typed anew has lost the bookmark to which its line in the table of contents leads. It gets the bookmark back where, between two lines
 * that still have theirs, there are as many headings without a line as lines without a bookmark.
 */
export function withFoundPlaces(xml: string, levelOf: (paragraph: string) => number, isElsewhere: (place: string) => boolean): string {
  const places = new Map(Array.from(xml.matchAll(/<w:bookmarkStart [^>]*>/g), ({ 0: tag, index }) => [attribute(tag, 'w:name'), index]))
  // Lists of figures lead to no headings.
  const outdated = ownContents(xml).filter(({ instruction, places: lines }) => !/\\[ac]\s/.test(instruction) && lines.some(name => !places.has(name)))
  if (!outdated.length) return xml
  const paragraphs = xml.split(/(?<=<\/w:p>)/)
  let length = 0
  const ends = paragraphs.map(paragraph => length += paragraph.length)
  for (const { instruction, marks, places: lines } of outdated) {
    const deepest = Number(/\\o\s+"\d-(\d)"/.exec(instruction)?.[1] ?? 9)
    const listed = new Set(lines.map(name => ends.findIndex(end => end > (places.get(name) ?? Infinity))))
    const free = [...paragraphs.keys()].filter(index => !listed.has(index) && levelOf(paragraphs[index]) <= deepest && /<w:t[ >]/.test(paragraphs[index]))
    // Lines may lead to other parts, but not to a copy of this part, which also has the bookmarks that are still here.
    const hasCopy = lines.some(name => places.has(name) && isElsewhere(name))
    let last = marks.at(-1)!.index
    let lost: string[] = []
    for (const name of [...lines, undefined]) {
      const place = name === undefined ? xml.length : places.get(name)
      if (place === undefined) {
        if (hasCopy || !isElsewhere(name!)) lost.push(name!)
        continue
      }
      const between = free.filter(index => ends[index] > last && ends[index] <= place)
      if (between.length === lost.length) between.forEach((index, order) => {
        const begin = paragraphs[index].indexOf('</w:pPr>') + '</w:pPr>'.length
        paragraphs[index] = withPlace(paragraphs[index], begin, escape(lost[order]), escape(lost[order]))
      })
      last = place
      lost = []
    }
  }
  return paragraphs.join('')
}

/**
 * Removes the field around the lines of filled tables of contents: each line finds its page by itself. As one field, a table would keep its former page
 * numbers in some programs, and list the headings of all parts in others. Outside of it, links would be blue and underlined, so they lose their style.
 */
export function withOwnContents(xml: string, isLink: (style: string) => boolean): string {
  const marks = ownContents(xml).flatMap(field => field.marks)
  if (!marks.length) return xml
  let at = 0
  const kept = marks.sort((a, b) => a.index - b.index).map(({ 0: mark, 1: type, index }) => {
    const text = xml.slice(at, index)
    at = index + mark.length
    return type === 'begin' ? text : text.replace(/<w:rStyle [^>]*>/g, tag => isLink(attribute(tag, 'w:val')) ? '' : tag)
  })
  return kept.join('') + xml.slice(at)
}
