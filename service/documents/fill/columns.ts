import { officeMarkup, xml, type XmlGeneralNode, type XmlNode } from 'easy-template-x'
import { sortBy, sum, sumBy } from 'lodash-es'
import { copyOf, find, replace } from './nodes'
import { cellsOf, rowsOf, spanOf, startOf } from './place'

/** The room between a page's usual margins, in twentieths of a point. */
const PAGE_WIDTH = 8306

/** The room on both sides of a cell's words together. */
const CELL_MARGINS = 240

/** Gives the cells of a column the same edges. In tables drawn by hand these may differ a little, and with each further column the figures would stand further away from those above. */
export function align(cells: readonly XmlNode[]): void {
  const [start, end] = [startOf(cells[0]), startOf(cells[0]) + spanOf(cells[0])]
  for (const cell of cells) {
    const row = cellsOf(cell.parentNode!)
    const index = row.indexOf(cell)
    const [former, span] = [startOf(cell), spanOf(cell)]
    setSpan(row[index - 1], spanOf(row[index - 1]) + start - former)
    if (row[index + 1]) setSpan(row[index + 1], spanOf(row[index + 1]) + former + span - end)
    setSpan(cell, end - start)
  }
}

function setSpan(cell: XmlNode, span: number): void {
  const width = find(cell, 'w:tcPr', 'w:tcW')
  if (!width || span < 1 || span === spanOf(cell)) return
  const former = find(cell, 'w:tcPr', 'w:gridSpan')
  if (former) xml.modify.remove(former)
  xml.modify.insertAfter(xml.create.generalNode('w:gridSpan', { attributes: { 'w:val': String(span) } }), width)
}

/** Replaces a column's cells by those that a list has made of them. */
export function putSideBySide(cells: readonly XmlNode[], columns: readonly XmlNode[][]): void {
  const table = officeMarkup.query.containingTableNode(cells[0])
  for (const row of rowsOf(table)) {
    if (cellsOf(row).some(cell => cells.includes(cell))) continue
    // A title above the repeated column goes over all its copies.
    const title = cellsOf(row).findLast(cell => startOf(cell) <= startOf(cells[0]))
    const span = title && find(title, 'w:tcPr', 'w:gridSpan')
    if (span) span.attributes!['w:val'] = String(spanOf(title) + (columns.length - 1) * spanOf(cells[0]))
  }
  const repeated = gridOf(table).slice(startOf(cells[0]), startOf(cells[0]) + spanOf(cells[0]))
  cells.forEach((cell, index) => replace([cell], columns.map(column => column[index])))
  shareWidth(table, repeated, columns.length)
}

/** Adds the new columns to a table's grid: office programs leave out cells that have none there. Where the page has no room for all, the widest become narrower. */
function shareWidth(table: XmlNode, repeated: readonly XmlNode[], times: number): void {
  if (!repeated.length) return
  const former = sumBy(gridOf(table), widthOf)
  replace(repeated, Array.from({ length: times }, () => repeated.map(copyOf)).flat())
  if (!former) return
  const grid = gridOf(table)
  const widest = widestOf(grid.map(widthOf), Math.max(former, PAGE_WIDTH))
  for (const column of grid) column.attributes = { 'w:w': String(Math.min(widthOf(column), widest)) }
  const whole = find(table, 'w:tblPr', 'w:tblW')
  if (whole?.attributes?.['w:type'] === 'dxa') whole.attributes['w:w'] = String(sumBy(grid, widthOf))
  for (const cell of rowsOf(table).flatMap(cellsOf)) {
    const width = find(cell, 'w:tcPr', 'w:tcW')
    if (width) width.attributes = { 'w:w': String(sumBy(grid.slice(startOf(cell), startOf(cell) + spanOf(cell)), widthOf)), 'w:type': 'dxa' }
  }
}

/** The width that no column may exceed, so that all have room. Narrower ones, which mostly name the rows, keep theirs. */
function widestOf(widths: readonly number[], room: number): number {
  const rising = sortBy(widths)
  const shares = rising.map((_, index) => (room - sum(rising.slice(0, index))) / (rising.length - index))
  return Math.floor(shares.find((share, index) => rising[index] > share) ?? room)
}

/** How wide the text of a cell may be. If the cell itself names no length, the table's grid does. Cells that go by their content grow with it, until the page is full. */
export function roomInCell(cell: XmlNode, page: number): number {
  const table = officeMarkup.query.containingTableNode(cell)
  const around = officeMarkup.query.containingTableCellNode(table)
  const most = around ? roomInCell(around, page) : page
  const own = find(cell, 'w:tcPr', 'w:tcW')
  const grid = gridOf(table)
  const columns = sumBy(grid.slice(startOf(cell), startOf(cell) + spanOf(cell)), widthOf)
  const growth = own?.attributes?.['w:type'] === 'pct' ? 1 : Math.max(1, most / sumBy(grid, widthOf))
  const width = own?.attributes?.['w:type'] === 'dxa' ? widthOf(own) : columns * growth
  return Math.min(most, (width || most) - CELL_MARGINS)
}

const gridOf = (table: XmlNode) => (find(table, 'w:tblGrid')?.childNodes ?? []).filter((node): node is XmlGeneralNode => node.nodeName === 'w:gridCol')

const widthOf = ({ attributes }: XmlGeneralNode) => Number(attributes?.['w:w'] ?? 0)
