import { officeMarkup, xml, type XmlNode } from 'easy-template-x'
import { sumBy, takeRightWhile, takeWhile, union } from 'lodash-es'
import { CELL_MARGINS } from '../word/page'
import { widthOfCell } from './columns'
import { element, find, isBlank, isScan, nodesBefore, nodesBehind, sightsIn } from './nodes'
import { cellsOf, rowsOf } from './place'
import { isCard, type Enclosures, type Scan } from './scans'

const { containingTableCellNode, containingTableRowNode, findParagraphPropertiesNode, isParagraphNode } = officeMarkup.query

/** So many lines above a scan leave it enough room on their page, however high it is. */
const MOST_HEADINGS = 2

/** The same for rows of a table, whose scans leave them the room that they need. Much higher ones hold more than names and numbers. */
const [MOST_ROWS, HIGHEST_ROWS] = [4, 4500]

/** A heading with the room around it, a line of text and a letter, as large as most bids have them, in twentieths of a point. */
const [HEADING, LINE, LETTER] = [1300, 480, 240]

/** Sentences end otherwise, and so do pages. */
const HEADING_END = /[^\s。；] *$/

/** A scan often needs the next page, and its name and number have to go there, too. More lines than these stay together without it. */
export function keepWithScan(record: readonly XmlNode[], enclosures: Enclosures): void {
  if (!record.some(isScan)) return keepRows(record, enclosures)
  const above = takeWhile(record, node => !isScan(node))
  if (!above.length) return keepWithCaption(record)
  if (!above.every(isParagraphNode)) return
  const last = above.findLastIndex(node => sightsIn(node).length)
  const breaks = above.flatMap(sightsIn).filter(({ nodeName }) => nodeName === 'w:br')
  const areFew = last + 1 + breaks.length <= MOST_HEADINGS
  for (const paragraph of areFew ? above : [above[last]]) keepWithNext(paragraph, areFew)
}

/** Word keeps a row with the next one where its paragraphs are kept. */
function keepRows(record: readonly XmlNode[], enclosures: Enclosures): void {
  const [scan] = record.flatMap(node => within(node, isScan))
  const row = scan && containingTableRowNode(scan)
  if (!row) return
  const table = row.parentNode!
  const own = record.includes(row) ? record : rowsOf(table)
  const rows = own.slice(0, own.indexOf(row)).slice(-MOST_ROWS)
  if (!rows.length || sumBy(rows, heightOf) > HIGHEST_ROWS) return
  const headings = takeWhile(record, isParagraphNode)
  const above = [...headings.filter(each => textIn(each).trim()).length > MOST_HEADINGS ? headings.slice(-1) : headings, ...rows]
  for (const paragraph of above.flatMap(each => within(each, isParagraphNode))) keepWithNext(paragraph, true)

  // Each page begins with the table's head. Blank lines that find no room below the table, or above the next one, would take a page of their own.
  const heads = rowsOf(table).filter(each => find(each, 'w:trPr', 'w:tblHeader'))
  const blanks = takeRightWhile(record, node => isParagraphNode(node) && !textIn(node).trim()).filter(isBlank)
  const height = sumBy(union(headingsBefore(record[0]), heads, above, blanks), heightOf) + LINE * linesIn(containingTableCellNode(scan))
  leaveRoom(row, height, enclosures)
}

/** Scans that need several pages share only the first of them with what stands above. */
function leaveRoom(row: XmlNode, height: number, enclosures: Enclosures): void {
  const needOnePage = (scans: readonly XmlNode[]) => {
    const pages = scans.flatMap(scan => enclosures.get(Number(xml.query.lastTextChild(scan).textContent)) as readonly Scan[])
    return pages.length <= 1 || isCard(pages)
  }
  const cells = cellsOf(row).map(cell => within(cell, isScan))
  if (cells.every(needOnePage)) keepWhole(row)
  for (const scan of cells.flatMap(scans => needOnePage(scans) ? scans : scans[0])) {
    xml.modify.insertChild(scan, xml.create.generalNode('w:trHeight', { attributes: { 'w:val': String(height) } }), 1)
  }
}

/** A chapter's heading and a table's would stay alone on their page, where the first record finds no room below them. */
function headingsBefore(first: XmlNode): XmlNode[] {
  const before = nodesBefore(first)
  if (first.nodeName !== 'w:tr') return takeRightWhile(before, node => isParagraphNode(node) && HEADING_END.test(textIn(node))).slice(-MOST_HEADINGS)
  const rows = before.filter(({ nodeName }) => nodeName === 'w:tr')
  return rows.length > MOST_HEADINGS || rows.some(row => within(row, isScan).length) ? [] : [...headingsBefore(first.parentNode!), ...rows]
}

function heightOf(node: XmlNode): number {
  if (isParagraphNode(node)) return find(node, 'w:pPr', 'w:pStyle') && sightsIn(node).length ? HEADING : LINE
  return Math.max(...cellsOf(node).map(cell => LINE * linesIn(cell)), Number(find(node, 'w:trPr', 'w:trHeight')?.attributes?.['w:val'] ?? 0))
}

function linesIn(cell: XmlNode): number {
  const letters = Math.max(1, Math.floor((widthOfCell(cell) - CELL_MARGINS) / LETTER))
  // A scan takes the place of the blank line before it.
  const paragraphs = within(cell, isParagraphNode).filter(node => sightsIn(node).length || !nodesBehind(node).slice(0, 1).some(isScan))
  // Figures and Latin letters are half as wide.
  return sumBy(paragraphs.flatMap(paragraph => textIn(paragraph).split('\n')), line => Math.max(1, Math.ceil(line.replace(/[ -~]{2}/g, ' ').length / letters)))
}

function textIn(node: XmlNode): string {
  return sightsIn(node).map(sight => xml.query.isTextNode(sight) ? sight.textContent : '\n').join('')
}

/** The page would end between the words and the scan otherwise. */
function keepWhole(row: XmlNode): void {
  if (!find(row, 'w:trPr')) xml.modify.insertChild(row, element('w:trPr'), find(row, 'w:tblPrEx') ? 1 : 0)
  if (!find(row, 'w:trPr', 'w:cantSplit')) xml.modify.insertChild(find(row, 'w:trPr')!, element('w:cantSplit'), 0)
}

function within(node: XmlNode, isWanted: (node: XmlNode) => boolean): XmlNode[] {
  return isWanted(node) ? [node] : (node.childNodes ?? []).flatMap(child => within(child, isWanted))
}

/** The words below a scan belong to it, and not to the next record's. */
function keepWithCaption(record: readonly XmlNode[]): void {
  const last = record.findLast(isScan)!
  if (record.at(-1) === last) return
  xml.modify.insertChild(last, element('w:keepNext'), 1)
  keepWithNext(record.at(-1)!, false)
}

function keepWithNext(paragraph: XmlNode, isKept: boolean): void {
  if (!isParagraphNode(paragraph) || find(paragraph, 'w:pPr', 'w:keepNext')) return
  if (!findParagraphPropertiesNode(paragraph)) xml.modify.insertChild(paragraph, element('w:pPr'), 0)
  const keepNext = xml.create.generalNode('w:keepNext', isKept ? {} : { attributes: { 'w:val': '0' } })
  xml.modify.insertChild(findParagraphPropertiesNode(paragraph), keepNext, find(paragraph, 'w:pPr', 'w:pStyle') ? 1 : 0)
}
