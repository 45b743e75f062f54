import { officeMarkup, xml, type TextNodeTag, type XmlNode, type XmlTextNode } from 'easy-template-x'

const { containingParagraphNode, containingStructuredTagContentNode, containingTableCellNode, containingTableNode, containingTableRowNode, isTableCellNode } = officeMarkup.query

/**
 * What a list repeats as a whole: its paragraphs or rows from the opening code to the closing one, or the cells of its column. Nothing where it repeats
 * words within a paragraph, or can't be repeated.
 */
export function repeatedBy(codes: readonly TextNodeTag[], hasScans: boolean): XmlNode[] | undefined {
  const [open, close] = codes.map(code => code.xmlTextNode)
  if (codes[0].options || containingStructuredTagContentNode(open) || containingStructuredTagContentNode(close)) return undefined
  const [cell, lastCell] = [containingTableCellNode(open), containingTableCellNode(close)]
  if (cell === lastCell) return isAmongWords(open, close) ? undefined : between(containingParagraphNode(open), containingParagraphNode(close))
  if (!cell || !lastCell) return undefined
  const table = containingTableNode(cell)
  const column = columnOf(cell)
  // The first column names what stands in the others, and none has room for scans.
  const isColumn = column > 0 && column === columnOf(lastCell) && table === containingTableNode(lastCell) && !hasScans
  return isColumn ? rowsOf(table).flatMap(row => cellsOf(row)[column] ?? []) : between(containingTableRowNode(cell), containingTableRowNode(lastCell))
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

function columnOf(cell: XmlNode): number {
  return cellsOf(cell.parentNode!).indexOf(cell)
}
