import { officeMarkup, xml, type XmlGeneralNode, type XmlNode } from 'easy-template-x'
import { max, sumBy, takeRightWhile, takeWhile, union } from 'lodash-es'
import { CELL_MARGINS, roomAt, type Page, type Room } from '../word/page'
import { widthOfCell } from './columns'
import { element, find, isBlank, isScan, nodesBefore, nodesBehind, sectionOf, sightsIn, within } from './nodes'
import { onlyEndsPage } from './page-end'
import { cellsOf, rowsOf } from './place'
import { isReadableBelow } from './place-scans'
import { isCard, type Enclosures, type Scan } from './scans'

const { containingTableCellNode, containingTableRowNode, findParagraphPropertiesNode, isParagraphNode } = officeMarkup.query

/** So many lines above a scan leave it enough room on their page, however high it is. */
const MOST_HEADINGS = 2

/** Rows of a table get the room that they need from their scan. Much higher ones hold more than names and numbers. */
const HIGHEST_ROWS = 4536

/** A chapter's heading and others with the room around them, and a letter, as large as most bids have them, in twentieths of a point. */
const [CHAPTER, HEADING, LETTER] = [2200, 1300, 240]

/** What decides how high text is that doesn't say it itself: the lines of the page's grid, and the usual letters. */
interface Print {
  grid: number
  letter: number
}

/** Sentences end otherwise, and so do pages. */
const HEADING_END = /[^\s。；] *$/

/** A scan often needs the next page, and its name and number have to go there, too. More lines than these stay together without it. */
export function keepWithScan(record: readonly XmlNode[], enclosures: Enclosures, letter: number): void {
  if (!record.some(isScan)) return keepRows(record, enclosures, letter)
  const above = takeWhile(record, node => !isScan(node))
  if (!above.length) return keepWithCaption(record)
  if (!above.every(isParagraphNode)) return
  const last = above.findLastIndex(node => sightsIn(node).length)
  const breaks = above.flatMap(sightsIn).filter(({ nodeName }) => nodeName === 'w:br')
  const areFew = last + 1 + breaks.length <= MOST_HEADINGS
  for (const paragraph of areFew ? above : [above[last]]) keepWithNext(paragraph, areFew)
}

/** Word keeps a row with the next one where its paragraphs are kept. */
function keepRows(record: readonly XmlNode[], enclosures: Enclosures, letter: number): void {
  const [scan] = record.flatMap(node => within(node, isScan))
  const row = scan && containingTableRowNode(scan)
  if (!row) return
  const table = row.parentNode!
  const own = record.includes(row) ? record : rowsOf(table)
  const rows = own.slice(0, own.indexOf(row))
  const page = pageOf(table)
  const print = { grid: page.line, letter }
  if (!rows.length || sumBy(rows, each => heightOf(each, print)) > HIGHEST_ROWS) return
  const headings = takeWhile(record, isParagraphNode)
  const above = [...headings.filter(each => textIn(each).trim()).length > MOST_HEADINGS ? headings.slice(-1) : headings, ...rows]

  // Each page begins with the table's head. Blank lines that find no room below the table, or above the next one, would take a page of their own.
  const before = linesBefore(record[0])
  const heads = rowsOf(table).filter(each => find(each, 'w:trPr', 'w:tblHeader'))
  const blanks = takeRightWhile(record, node => isParagraphNode(node) && !textIn(node).trim()).filter(isBlank)
  const height = sumBy(union(before, heads, above, blanks), each => heightOf(each, print, before.includes(each) ? CHAPTER : HEADING))
    + heightOfText(containingTableCellNode(scan), print)
  if (!areReadableBelow(height, row, page, enclosures)) return
  for (const paragraph of above.flatMap(each => within(each, isParagraphNode))) keepWithNext(paragraph, true)
  leaveRoom(row, height, enclosures)
}

function areReadableBelow(height: number, row: XmlNode, page: Room, enclosures: Enclosures): boolean {
  return cellsOf(row).every((cell) => {
    const pages = within(cell, isScan).flatMap(scan => pagesOf(scan, enclosures))
    return !pages.length || isReadableBelow(height, pages, { ...page, width: Math.min(page.width, widthOfCell(cell) - CELL_MARGINS) }, page)
  })
}

/** A section's page is described at its end. */
function pageOf(node: XmlNode): Page {
  if (node.parentNode && node.parentNode.nodeName !== 'w:body') return pageOf(node.parentNode)
  const end = nodesBehind(node).find(each => each.nodeName === 'w:sectPr' || sectionOf(each) || find(each, 'w:sectPr'))
  return roomAt(end ? xml.parser.serializeNode(end) : '', 0)
}

/** Scans that need several pages share only the first of them with what stands above. */
function leaveRoom(row: XmlNode, height: number, enclosures: Enclosures): void {
  const needOnePage = (scans: readonly XmlNode[]) => {
    const pages = scans.flatMap(scan => pagesOf(scan, enclosures))
    return pages.length <= 1 || isCard(pages)
  }
  const cells = cellsOf(row).map(cell => within(cell, isScan))
  if (cells.every(needOnePage)) keepWhole(row)
  for (const scan of cells.flatMap(scans => needOnePage(scans) ? scans : scans[0])) {
    xml.modify.insertChild(scan, xml.create.generalNode('w:trHeight', { attributes: { 'w:val': String(height) } }), 1)
  }
}

function pagesOf(scan: XmlNode, enclosures: Enclosures): readonly Scan[] {
  return enclosures.get(Number(xml.query.lastTextChild(scan).textContent)) as readonly Scan[]
}

/** A chapter's heading and a table's would stay alone on their page, where the first record finds no room below them, and so would blank lines above. */
function linesBefore(first: XmlNode): XmlNode[] {
  if (find(first, 'w:pPr', 'w:pageBreakBefore')) return []
  const before = nodesBefore(first)
  if (first.nodeName === 'w:tr') {
    const rows = before.filter(({ nodeName }) => nodeName === 'w:tr')
    return rows.length > MOST_HEADINGS || rows.some(row => within(row, isScan).length) ? [] : [...linesBefore(first.parentNode!), ...rows]
  }
  const headings = takeRightWhile(before, node => isParagraphNode(node) && !sectionOf(node) && HEADING_END.test(textIn(node))).slice(-MOST_HEADINGS)
  const rest = before.slice(0, before.length - headings.length)
  const blanks = takeRightWhile(rest, isBlank)
  const above = rest.at(-1 - blanks.length)
  return [...above && onlyEndsPage(above) ? blanks : [], ...headings]
}

function heightOf(node: XmlNode, print: Print, heading = HEADING): number {
  if (isParagraphNode(node)) return find(node, 'w:pPr', 'w:pStyle') && sightsIn(node).length ? heading : linesOf(node, print).line
  return Math.max(...cellsOf(node).map(cell => heightOfText(cell, print)), Number(find(node, 'w:trPr', 'w:trHeight')?.attributes?.['w:val'] ?? 0))
}

/** On a page with a grid, letters take whole lines of it. */
function linesOf(node: XmlNode, { grid, letter: usual }: Print): { letter: number, line: number } {
  const sizes = within(node, ({ nodeName }) => nodeName === 'w:sz').map(size => 10 * Number((size as XmlGeneralNode).attributes?.['w:val']))
  const letter = Math.max(LETTER, max(sizes) ?? usual)
  return { letter, line: Math.max(2 * letter, Math.ceil(1.3 * letter / grid) * grid) }
}

function heightOfText(cell: XmlNode, print: Print): number {
  const { letter, line } = linesOf(cell, print)
  const letters = Math.max(1, Math.floor((widthOfCell(cell) - CELL_MARGINS) / letter))
  // A scan takes the place of the blank line before it.
  const paragraphs = within(cell, isParagraphNode).filter(node => sightsIn(node).length || !nodesBehind(node).slice(0, 1).some(isScan))
  // Figures and Latin letters are half as wide.
  return line * sumBy(paragraphs.flatMap(paragraph => textIn(paragraph).split('\n')), text => Math.max(1, Math.ceil(text.replace(/[ -~]{2}/g, ' ').length / letters)))
}

function textIn(node: XmlNode): string {
  return sightsIn(node).map(sight => xml.query.isTextNode(sight) ? sight.textContent : '\n').join('')
}

/** The page would end between the words and the scan otherwise. */
function keepWhole(row: XmlNode): void {
  if (!find(row, 'w:trPr')) xml.modify.insertChild(row, element('w:trPr'), find(row, 'w:tblPrEx') ? 1 : 0)
  if (!find(row, 'w:trPr', 'w:cantSplit')) xml.modify.insertChild(find(row, 'w:trPr')!, element('w:cantSplit'), 0)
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
