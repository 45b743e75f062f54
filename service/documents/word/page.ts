import { sum } from 'lodash-es'
import { attribute, startBefore } from './xml'

/** In twentieths of a point. */
export interface Room {
  width: number
  height: number
}

export interface Page extends Room {
  /** How high the lines are that its grid divides it into. */
  line: number
}

export const CELL_MARGINS = 240

/** What the page has room for at a place in the text, or the table's cell there. */
export function roomAt(xml: string, at: number): Page {
  // A section's page is described at its end.
  const section = xml.slice(xml.indexOf('<w:sectPr', at)).split('</w:sectPr>', 1)[0]
  const size = /<w:pgSz [^>]*>/.exec(section)?.[0] ?? ''
  const margins = /<w:pgMar [^>]*>/.exec(section)?.[0] ?? ''
  const length = (tag: string, name: string, usual: number) => Math.abs(Number(attribute(tag, `w:${name}`))) || usual
  const width = length(size, 'w', 11906) - length(margins, 'left', 1800) - length(margins, 'right', 1800)
  const height = length(size, 'h', 16838) - length(margins, 'top', 1440) - length(margins, 'bottom', 1440)
  const grid = /<w:docGrid (?=[^>]*w:type="(?:lines|linesAndChars|snapToChars)")[^>]*>/.exec(section)?.[0] ?? ''
  const line = length(grid, 'linePitch', 1)
  const cellWidth = widthOfCell(xml, at, width) - CELL_MARGINS
  return { width: cellWidth > 0 ? Math.min(width, cellWidth) : width, height: height - height % line, line }
}

/** The table's cell at a place in the text; empty outside of tables. */
export function cellAt(xml: string, at: number): string {
  const start = xml.lastIndexOf('<w:tc>', at)
  return start > xml.lastIndexOf('</w:tc>', at) ? xml.slice(start, xml.indexOf('</w:tc>', at)) : ''
}

/** What is no length by itself stands in the table's grid. Cells that go by their content grow with it, until the page is full. */
function widthOfCell(xml: string, at: number, page: number): number {
  const cell = cellAt(xml, at)
  const width = /<w:tcW [^>]*>/.exec(cell)?.[0] ?? ''
  const kind = attribute(width, 'w:type')
  if (!cell || kind === 'dxa') return Number(attribute(width, 'w:w'))
  const start = xml.lastIndexOf('<w:tc>', at)
  const before = columnsOf(xml.slice(startBefore(xml, 'w:tr', start), start))
  const grid = xml.slice(startBefore(xml, 'w:tblGrid', start)).split('</w:tblGrid>', 1)[0]
  const columns = Array.from(grid.matchAll(/<w:gridCol [^>]*>/g), ([column]) => Number(attribute(column, 'w:w')))
  const own = sum(columns.slice(before, before + columnsOf(cell)))
  return kind === 'pct' ? own : own * Math.max(1, page / sum(columns))
}

/** Over how many columns cells go. */
function columnsOf(cells: string): number {
  return sum(Array.from(cells.matchAll(/<w:tc>(?:<w:tcPr>(?:(?!<\/w:tcPr>).)*?<w:gridSpan w:val="(\d+)")?/g), ([, span = '1']) => Number(span)))
}
