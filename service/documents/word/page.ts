import { attribute } from './xml'

/** In twentieths of a point. */
export interface Room {
  width: number
  height: number
}

const CELL_MARGINS = 240

/** What the page has room for at a place in the text, or the table's cell there. */
export function roomAt(xml: string, at: number): Room {
  // A section's page is described at its end.
  const section = xml.slice(xml.indexOf('<w:sectPr', at)).split('</w:sectPr>', 1)[0]
  const size = /<w:pgSz [^>]*>/.exec(section)?.[0] ?? ''
  const margins = /<w:pgMar [^>]*>/.exec(section)?.[0] ?? ''
  const length = (tag: string, name: string, usual: number) => Math.abs(Number(attribute(tag, `w:${name}`))) || usual
  const width = length(size, 'w', 11906) - length(margins, 'left', 1800) - length(margins, 'right', 1800)
  const height = length(size, 'h', 16838) - length(margins, 'top', 1440) - length(margins, 'bottom', 1440)
  const cellWidth = Number(/<w:tcW [^>]*w:w="(\d+)"/.exec(cellAt(xml, at))?.[1]) - CELL_MARGINS
  return { width: cellWidth > 0 ? Math.min(width, cellWidth) : width, height }
}

/** The table's cell at a place in the text; empty outside of tables. */
export function cellAt(xml: string, at: number): string {
  const start = xml.lastIndexOf('<w:tc>', at)
  return start > xml.lastIndexOf('</w:tc>', at) ? xml.slice(start, xml.indexOf('</w:tc>', at)) : ''
}
