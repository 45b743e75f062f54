import { sumBy } from 'lodash-es'
import { posix } from 'node:path'
import { cellAt, roomAt, type Room } from '../word/page'
import { mainPath } from '../word/read'
import { RELATION, relationsOf, setRelations } from '../word/relations'
import { unzip } from '../word/unzip'
import { writeWord } from '../word/write'
import { isCard, type Enclosures, type Scan } from './scans'

/** Lengths in a drawing, and in all else. */
const EMU_PER_TWIP = 635
const TWIPS_PER_INCH = 1440

/** The coarsest that a scan is shown, in dots per inch: small ones would fill a page with their dots. */
const COARSEST = 100

/** Room for a name and a number above a scan that fills its page. */
const HEADING = 1500

/** The same above each of two that share a page. */
const HEADING_OF_HALF = 1000

/** Narrower than 10 cm, the small print of an upright paper can't be read. */
const READABLE = 5670

/** Room for a line below a table, where rows stand above its scan. */
const BELOW_ROWS = 700

/** Room below a scan, and in place of blank lines there. */
const [BELOW, APART] = [120, 480]

/** Far from the numbers that the template gave its own drawings. */
const FIRST_DRAWING = 100_000

const DRAWING = 'http://schemas.openxmlformats.org/drawingml/2006/'
const DRAWING_NUMBER = /(?<=<wp:docPr (?:[^>]* )?id=")\d+/g
const TYPES = '[Content_Types].xml'
const EMPTY = /<w:p(?: [^>]*)?(?:\/>|>(?:<w:pPr\/>|<w:pPr>(?:(?!<\/w:pPr>|<w:sectPr)[^])*<\/w:pPr>)?<\/w:p>)/.source
/** What a placeholder that stood alone has left. */
const EMPTY_BEFORE_MARK = new RegExp(`${EMPTY}(?=<scan>)`, 'g')
/** With the height of the rows that stay above it, what keeps it on one page with the words below or apart from them, and the page or section that ends there. */
const MARK = /<scan>(\d+)(?:<w:trHeight w:val="(\d+)"\/>)?(<w:keepNext\/>)?(<w:spacing\/>)?(<w:br [^>]*>)?(<w:sectPr[^]*?)?<\/scan>/g
const MARK_BEFORE_PARAGRAPH = new RegExp(`(<scan>\\d+(?:<w:trHeight [^>]*>)?)(?:<w:keepNext/>)?((?:<w:spacing/>)?)</scan>(?:${EMPTY})*(<w:p[ >](?:(?!</w:p>)[^])*</w:p>)`, 'g')
const PAGE_END = '<w:br w:type="page"/>'

/** Puts the scans where their marks stand, as large as the page there has room. */
export async function placeScans(document: Buffer, enclosures: Enclosures): Promise<Buffer> {
  const parts = await unzip(document, Infinity)
  const path = mainPath(parts)
  const used = new Map<string, Buffer>()
  let count = FIRST_DRAWING
  const text = withHeadings(withPageEnds(parts.get(path)!.toString().replace(EMPTY_BEFORE_MARK, '')))
  const pagesOf = (fileId: string) => enclosures.get(Number(fileId)) as readonly Scan[]
  const placed = text.replace(MARK, (_mark, fileId: string, rows = '0', keepNext?: string, spacing?: string, pageEnd?: string, section?: string, at = 0) => {
    const pages = pagesOf(fileId)
    const inCell = Array.from(cellAt(text, at).matchAll(MARK))
    const [first, others] = roomsFor(inCell.flatMap(([, each]) => pagesOf(each)), roomAt(text, at), Number(rows), Number(inCell[0]?.[2] ?? 0))
    return pages.map((scan, index) => {
      const name = `scan${fileId}-${index + 1}`
      used.set(name, scan.jpeg)
      count += 1
      const isLast = index === pages.length - 1
      return picture(name, count, fitted(scan, index ? others : first), isLast ? { keepNext, section, pageEnd, below: spacing ? APART : BELOW } : {})
    }).join('')
  })
  parts.set(path, Buffer.from(withOwnNumbers(placed)))
  if (!used.size) return writeWord(parts)

  const relations = new Map(relationsOf(parts, path).map(relation => [relation.id, relation]))
  for (const [id, jpeg] of used) {
    const target = `media/${id}.jpeg`
    parts.set(posix.join(posix.dirname(path), target), jpeg)
    relations.set(id, { id, type: `${RELATION}image`, target, external: false })
  }
  setRelations(parts, path, [...relations.values()])
  const types = parts.get(TYPES)!.toString()
  if (!types.includes('Extension="jpeg"')) parts.set(TYPES, Buffer.from(types.replace(/<Types[^>]*>/, '$&<Default Extension="jpeg" ContentType="image/jpeg"/>')))
  return writeWord(parts)
}

/** A repetition gives its drawings the same number each time, and Word calls such a document damaged. */
function withOwnNumbers(text: string): string {
  const taken = new Set(text.match(DRAWING_NUMBER))
  const given = new Set<string>()
  let free = FIRST_DRAWING
  return text.replace(DRAWING_NUMBER, (number) => {
    if (!given.has(number)) {
      given.add(number)
      return number
    }
    do free += 1
    while (taken.has(String(free)))
    return String(free)
  })
}

/** Where a scan fills its page, a line of its own that only ends the page would take another one. */
function withPageEnds(text: string): string {
  return text.replace(MARK_BEFORE_PARAGRAPH, (whole, mark: string, spacing: string, paragraph: string) => {
    if (/<w:(?:sectPr|pageBreakBefore|pBdr)[ />]/.test(paragraph)) return whole
    const sights = paragraph.replace(/<w:([pr]Pr)>[^]*?<\/w:\1>|<\/?w:(?:p|pPr|r|t|proofErr|bookmarkStart|bookmarkEnd|lastRenderedPageBreak)(?: [^>]*)?\/?>/g, '')
    // Tables of contents refer to them.
    const bookmarks = paragraph.match(/<w:bookmark[^>]*>/g)?.join('') ?? ''
    return sights.trim() === PAGE_END ? `${mark}${spacing}${PAGE_END}</scan>${bookmarks}` : whole
  })
}

/** A scan often needs the next page, and what stands right above it has to go there, too. Within a table that would move its rows. */
function withHeadings(text: string): string {
  const pieces = text.split(/(?<=<\/w:p>)(?=<scan>)/)
  const last = pieces.pop()
  let end = 0
  return pieces.map((piece) => {
    end += piece.length
    const at = Math.max(piece.lastIndexOf('<w:p>'), piece.lastIndexOf('<w:p '))
    if (at < 0 || cellAt(text, end) || piece.includes('<w:keepNext', at)) return piece
    const heading = piece.slice(at).replace('<w:pPr/>', '')
    return piece.slice(0, at) + (heading.includes('<w:pPr>')
      ? heading.replace(/<w:pPr>(?:<w:pStyle [^>]*>)?/, '$&<w:keepNext/>')
      : heading.replace('>', '><w:pPr><w:keepNext/></w:pPr>'))
  }).join('') + last
}

/**
 * What a file's first page has room for, and its others. Two scans in a cell share a page, as both sides of an identity card do, where they can be read
 * there and the rows above leave room for both. Only the first makes room for these rows, unless the two belong together.
 */
function roomsFor(inCell: readonly Scan[], page: Room, rows: number, rowsOfFirst: number): [first: Room, others: Room] {
  const areCard = isCard(inCell)
  const half = { ...page, height: page.height / 2 - HEADING_OF_HALF }
  const halves = inCell.map(scan => fitted(scan, half))
  const fitTogether = halves.every(({ width }) => width >= READABLE) && rowsOfFirst + sumBy(halves, ({ height }) => height + BELOW) + BELOW_ROWS <= page.height
  const usual = inCell.length === 2 && (areCard || fitTogether) ? half : { ...page, height: page.height - HEADING }
  const belowRows = (page.height - rows - BELOW_ROWS) / (areCard ? 2 : 1)
  const first = { ...page, height: Math.min(belowRows, usual.height) }
  return [first, areCard ? first : usual]
}

/** Whether the first scan in a cell can be read below rows of that height, as far as its cell and a page of its own would let it. */
export function isReadableBelow(rows: number, inCell: readonly Scan[], cell: Room, page: Room): boolean {
  const width = (room: Room, above: number) => fitted(inCell[0], roomsFor(inCell, room, above, above)[0]).width
  return width(cell, rows) >= Math.min(READABLE, width(cell, 0), width(page, 0) * 0.75)
}

function fitted({ width, height }: Scan, room: Room): Room {
  const scale = Math.min(TWIPS_PER_INCH / COARSEST, room.width / width, room.height / height)
  return { width: Math.floor(width * scale), height: Math.floor(height * scale) }
}

/** A paragraph of its own, free of what the text around it looks like: a fixed line height would cut the scan off, and a grid of lines round it up. */
function picture(scan: string, number: number, { width, height }: Room, { keepNext = '', section = '', pageEnd = '', below = BELOW }): string {
  const extent = `cx="${width * EMU_PER_TWIP}" cy="${height * EMU_PER_TWIP}"`
  const name = `id="${number}" name="${scan}"`
  return `<w:p><w:pPr>${keepNext}<w:snapToGrid w:val="0"/><w:spacing w:before="0" w:after="${below}" w:line="240" w:lineRule="auto"/><w:ind w:left="0" w:right="0" w:firstLine="0"/><w:jc w:val="center"/>${section}</w:pPr>`
    + `<w:r><w:drawing><wp:inline xmlns:wp="${DRAWING}wordprocessingDrawing" distT="0" distB="0" distL="0" distR="0"><wp:extent ${extent}/><wp:docPr ${name}/>`
    + `<a:graphic xmlns:a="${DRAWING}main"><a:graphicData uri="${DRAWING}picture"><pic:pic xmlns:pic="${DRAWING}picture"><pic:nvPicPr><pic:cNvPr ${name}/><pic:cNvPicPr/></pic:nvPicPr>`
    + `<pic:blipFill><a:blip xmlns:r="${RELATION.slice(0, -1)}" r:embed="${scan}"/><a:stretch><a:fillRect/></a:stretch></pic:blipFill>`
    + `<pic:spPr><a:xfrm><a:off x="0" y="0"/><a:ext ${extent}/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom></pic:spPr></pic:pic></a:graphicData></a:graphic></wp:inline></w:drawing></w:r>${pageEnd && `<w:r>${pageEnd}</w:r>`}</w:p>`
}
