import { officeMarkup, xml, type TextNodeTag, type XmlNode, type XmlTextNode } from 'easy-template-x'
import { sumBy, takeWhile } from 'lodash-es'
import { find, nodesBehind } from './nodes'

const { containingParagraphNode, containingStructuredTagContentNode, containingTableCellNode, containingTableNode, containingTableRowNode, isTableCellNode } = officeMarkup.query

/**
 * What a list repeats as a whole: its paragraphs or rows from the opening placeholder to the closing one, or the cells of its column. Nothing where it
 * repeats words within a paragraph, or can't be repeated.
 */
export function repeatedBy(codes: readonly TextNodeTag[], ofRecords: readonly TextNodeTag[]): XmlNode[] | undefined {
  const [open, close] = codes.map(code => code.xmlTextNode)
  if (codes[0].options || containingStructuredTagContentNode(open) || containingStructuredTagContentNode(close)) return undefined
  const [cell, lastCell] = [containingTableCellNode(open), containingTableCellNode(close)]
  if (cell === lastCell) return isAmongWords(open, close) ? undefined : between(containingParagraphNode(open), containingParagraphNode(close))
  if (!cell || !lastCell) return undefined
  const table = containingTableNode(cell)
  const column = rowsOf(table).flatMap(row => cellBelow(cell, row) ?? [])
  // The first column isn't repeated, since it names what stands in the others, nor is one with scans, which need more room.
  const isColumn = startOf(cell) > 0 && column.includes(lastCell)
    && ofRecords.every(({ name, xmlTextNode }) => name !== 'scans' && column.includes(containingTableCellNode(xmlTextNode)))
  return isColumn ? column : between(containingTableRowNode(cell), containingTableRowNode(lastCell))
}

/** The cell of another row in the same column. In tables drawn by hand, cells don't always line up: rows with as many cells have the same columns. */
function cellBelow(cell: XmlNode, row: XmlNode): XmlNode | undefined {
  const [its, others] = [cellsOf(cell.parentNode!), cellsOf(row)]
  if (its.length === others.length) return others[its.indexOf(cell)]
  return others.find(other => startOf(other) === startOf(cell) && spanOf(other) === spanOf(cell))
}

/** The rows that a cell covers, several if it is merged. */
export function rowsOver(cell: XmlNode): XmlNode[] {
  const row = cell.parentNode!
  const below = nodesBehind(row).filter(({ nodeName }) => nodeName === 'w:tr')
  return [row, ...takeWhile(below, other => goesOn(cellBelow(cell, other)))]
}

/** Whether a cell is part of the one above it. */
function goesOn(cell: XmlNode | undefined): boolean {
  const merge = cell && find(cell, 'w:tcPr', 'w:vMerge')
  return Boolean(merge && merge.attributes?.['w:val'] !== 'restart')
}

function between(first: XmlNode, last: XmlNode): XmlNode[] | undefined {
  return first.parentNode === last.parentNode ? xml.query.siblingsInRange(first, last) : undefined
}

function isAmongWords(open: XmlTextNode, close: XmlTextNode): boolean {
  const words = (containingParagraphNode(open).childNodes ?? []).flatMap(run => run.childNodes ?? []).flatMap(text => text.childNodes ?? [])
    .filter(text => xml.query.isTextNode(text) && text.textContent)
  return words.includes(close) && (words[0] !== open || words.at(-1) !== close)
}

export function rowsOf(table: XmlNode): XmlNode[] {
  return (table.childNodes ?? []).filter(({ nodeName }) => nodeName === 'w:tr')
}

export function cellsOf(row: XmlNode): XmlNode[] {
  return (row.childNodes ?? []).filter(isTableCellNode)
}

/** How many of the table's columns stand before a cell. */
export function startOf(cell: XmlNode): number {
  const cells = cellsOf(cell.parentNode!)
  return sumBy(cells.slice(0, cells.indexOf(cell)), spanOf)
}

/** Over how many of the table's columns a cell goes. */
export function spanOf(cell: XmlNode): number {
  return Number(find(cell, 'w:tcPr', 'w:gridSpan')?.attributes?.['w:val'] ?? 1)
}
