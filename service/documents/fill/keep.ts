import { officeMarkup, xml, type XmlNode, type XmlTextNode } from 'easy-template-x'
import { sumBy, takeRightWhile, takeWhile, union } from 'lodash-es'
import { CELL_MARGINS } from '../word/page'
import { widthOfCell } from './columns'
import { element, find, isScan, sightsIn } from './nodes'
import { cellsOf, rowsOf } from './place'
import type { Enclosures } from './scans'

const { containingTableRowNode, findParagraphPropertiesNode, isParagraphNode } = officeMarkup.query

/** So many lines above a scan leave it enough room on their page, however high it is. */
const MOST_HEADINGS = 2

/** The same for rows of a table, whose scans leave them the room that they need. Much higher ones hold more than names and numbers. */
const [MOST_ROWS, HIGHEST_ROWS] = [4, 4500]

/** A heading with the room around it, a line of text and a letter, as large as most bids have them, in twentieths of a point. */
const [HEADING, LINE, LETTER] = [1300, 480, 240]

/** So many letters beside scans are a line or two. */
const FEW_LETTERS = 40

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
  const table = rowsOf(row.parentNode!)
  const own = record.includes(row) ? record : table
  const rows = own.slice(0, own.indexOf(row)).slice(-MOST_ROWS)
  const headings = takeWhile(record, isParagraphNode)
  const above = headings.length > MOST_HEADINGS ? rows : [...headings, ...rows]
  // Each page begins with the table's head.
  const height = sumBy(union(table.filter(each => find(each, 'w:trPr', 'w:tblHeader')), above), heightOf)
  if (!rows.length || height > HIGHEST_ROWS) return
  for (const paragraph of above.flatMap(each => within(each, isParagraphNode))) keepWithNext(paragraph, true)
  const scans = within(row, isScan)
  if (fitsPage(row, sumBy(scans, each => enclosures.get(Number(xml.query.lastTextChild(each).textContent))!.length))) keepWhole(row)
  // Blank lines and a page's end that find no room below the table would take a page of their own. One always finds it.
  const below = takeRightWhile(record, node => isParagraphNode(node) && !sightsIn(node).some(xml.query.isTextNode)).slice(1)
  for (const each of scans) xml.modify.insertChild(each, xml.create.generalNode('w:trHeight', { attributes: { 'w:val': String(height + LINE * below.length) } }), 1)
}

function heightOf(node: XmlNode): number {
  if (isParagraphNode(node)) return find(node, 'w:pPr', 'w:pStyle') && sightsIn(node).length ? HEADING : LINE
  return Math.max(...cellsOf(node).map(cell => LINE * linesIn(cell)), Number(find(node, 'w:trPr', 'w:trHeight')?.attributes?.['w:val'] ?? 0))
}

function linesIn(cell: XmlNode): number {
  const width = widthOfCell(cell) - CELL_MARGINS
  const texts = within(cell, isParagraphNode).map(paragraph => sightsIn(paragraph).map(sight => xml.query.isTextNode(sight) ? sight.textContent : '\n').join(''))
  return sumBy(texts.join('\n').split('\n'), line => Math.max(1, Math.ceil(line.length * LETTER / width)))
}

/** Whether a row holds little beside its scans, of which two share a page. */
function fitsPage(row: XmlNode, pages: number): boolean {
  const letters = sumBy(within(row, xml.query.isTextNode), text => (text as XmlTextNode).textContent.length)
  return pages <= 2 && letters <= FEW_LETTERS && within(row, isParagraphNode).length <= cellsOf(row).length + 1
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
