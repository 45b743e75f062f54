import { posix } from 'node:path'
import type { Room } from '../word/page'
import { mainPath } from '../word/read'
import { RELATION, relationsOf, setRelations } from '../word/relations'
import { unzip } from '../word/unzip'
import { writeWord } from '../word/write'
import { BELOW } from './pages/scan-sizes'
import type { Enclosures, Scan } from './scans'

/** Drawings have their lengths in EMU, all else has them in twentieths of a point (twips). */
const EMU_PER_TWIP = 635

/** Room below a scan in place of blank lines. */
const APART = 480

/** Far from the numbers that the template gave its own drawings. */
const FIRST_DRAWING = 100_000

const DRAWING = 'http://schemas.openxmlformats.org/drawingml/2006/'
const DRAWING_NUMBER = /(?<=<wp:docPr (?:[^>]* )?id=")\d+/g
const TYPES = '[Content_Types].xml'
/** A scan's mark: its pages' sizes, its file, whether it stays on a page with the next line, whether it has room below in place of blank lines, and the end of the page or section there. */
const MARK = /<scan sizes="([^"]*)">(\d+)(<w:keepNext\/>)?(<w:spacing\/>)?(<w:br [^>]*>)?(<w:sectPr[^]*?)?<\/scan>/g

/** Replaces the marks of scans by the scans, in the sizes that the marks name. */
export async function placeScans(document: Buffer, enclosures: Enclosures): Promise<Buffer> {
  const parts = await unzip(document, Infinity)
  const path = mainPath(parts)
  const used = new Map<string, Buffer>()
  let count = FIRST_DRAWING
  const placed = parts.get(path)!.toString().replace(MARK, (_mark, sizes: string, fileId: string, keepNext?: string, spacing?: string, pageEnd?: string, section?: string) => {
    const pages = enclosures.get(Number(fileId)) as readonly Scan[]
    return sizes.split(' ').map((size, index) => {
      const name = `scan${fileId}-${index + 1}`
      used.set(name, pages[index].jpeg)
      count += 1
      const [width, height] = size.split('x').map(Number)
      return picture(name, count, { width, height }, index === pages.length - 1 ? { keepNext, section, pageEnd, below: spacing ? APART : BELOW } : {})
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

/** Repeated drawings would all have the same number, and Word calls such a document damaged. */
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

/** A scan in a paragraph without the look of the text around it: a fixed line height would cut the scan off, and the page's grid of lines add room to it. */
function picture(scan: string, number: number, { width, height }: Room, { keepNext = '', section = '', pageEnd = '', below = BELOW }): string {
  const extent = `cx="${width * EMU_PER_TWIP}" cy="${height * EMU_PER_TWIP}"`
  const name = `id="${number}" name="${scan}"`
  return `<w:p><w:pPr>${keepNext}<w:snapToGrid w:val="0"/><w:spacing w:before="0" w:after="${below}" w:line="240" w:lineRule="auto"/><w:ind w:left="0" w:right="0" w:firstLine="0"/><w:jc w:val="center"/>${section}</w:pPr>`
    + `<w:r><w:drawing><wp:inline xmlns:wp="${DRAWING}wordprocessingDrawing" distT="0" distB="0" distL="0" distR="0"><wp:extent ${extent}/><wp:docPr ${name}/>`
    + `<a:graphic xmlns:a="${DRAWING}main"><a:graphicData uri="${DRAWING}picture"><pic:pic xmlns:pic="${DRAWING}picture"><pic:nvPicPr><pic:cNvPr ${name}/><pic:cNvPicPr/></pic:nvPicPr>`
    + `<pic:blipFill><a:blip xmlns:r="${RELATION.slice(0, -1)}" r:embed="${scan}"/><a:stretch><a:fillRect/></a:stretch></pic:blipFill>`
    + `<pic:spPr><a:xfrm><a:off x="0" y="0"/><a:ext ${extent}/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom></pic:spPr></pic:pic></a:graphicData></a:graphic></wp:inline></w:drawing></w:r>${pageEnd && `<w:r>${pageEnd}</w:r>`}</w:p>`
}
