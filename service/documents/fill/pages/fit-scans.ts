import { officeMarkup, TemplateExtension, xml, type ScopeData, type TemplateContext, type XmlNode } from 'easy-template-x'
import { sumBy, takeRightWhile, takeWhile } from 'lodash-es'
import type { WordParts } from '../../word/read'
import { looksIn } from '../looks'
import { find, isScan, nodesBefore, within } from '../nodes'
import { cellsOf, rowsOver } from '../place'
import type { Enclosures } from '../scans'
import { bestOf, heightOf, SPARE } from './best'
import { copyToLayOut } from './copy'
import { keepWhole, keepWithNext, letBreak } from './keep'
import { layOut } from './laying-out'
import { linesIn, type Line } from './lines'
import { neighboursOf, signedWith, type Neighbours } from './neighbours'
import { endPageOnce, flatten, isEmpty, leaveOutBlanks } from './page-end'
import { recordOf, type Records } from './records'
import { BELOW, sizesOf } from './scan-sizes'
import { stacksIn, type Stack } from './stacks'

const { findParagraphPropertiesNode, isParagraphNode } = officeMarkup.query

/** Room for a name and a number above a scan, in twentieths of a point, where nothing could be measured. */
const UNMEASURED = 1500

/** Decides how large each scan is, and what stays with it on its page. */
export class FitScans extends TemplateExtension {
  constructor(
    private readonly template: WordParts, private readonly records: Records,
    private readonly enclosures: Enclosures, private readonly cards: ReadonlySet<number>,
  ) {
    super()
  }

  override async execute(_data: ScopeData, context: TemplateContext) {
    if (context.currentPart !== context.docx.mainDocument) return
    const main = await context.currentPart.xmlRoot()
    const scans = within(main, isScan)
    if (!scans.length && !this.records.size) return
    scans.forEach(dropCodeLine)
    const measured = scans.length ? await layOut(copyToLayOut(this.template, main)) : undefined
    const { lines, heightOf } = linesIn(main, measured, await looksIn(context))
    const left = new Map<Line, number>()
    for (let from = 0, to = 0; from < lines.length; from = to) {
      to = this.endOf(lines, from)
      if (!lines[from].hasScans) continue
      const { page } = lines[from]
      const stacks = stacksIn(lines.slice(from, to).map(({ node }) => node), page.width, heightOf, this.enclosures, this.cards)
      // Scans within a paragraph are in a text box, which stands anywhere on the page: nobody knows what is beside it.
      if (measured && !isParagraphNode(lines[from].node)) {
        const [last, room] = this.fit(lines, from, to, stacks)
        left.set(last, room)
      } else {
        const room = page.height - UNMEASURED
        for (const stack of stacks) stack.setSizes(sizesOf(stack, { first: room, others: room, below: 0 }))
      }
    }
    // Scans fill their pages, so page breaks and blank lines behind them may take no room there.
    let isBehindScans = false
    for (const [at, line] of lines.entries()) {
      isBehindScans = line.hasScans || (isBehindScans && !line.beginsPage)
      if (this.recordOf(line)) endPageOnce(lines, at)
      if (isBehindScans && !isEmpty(line)) leaveOutBlanks(lines, at, left.get(line) ?? Infinity)
      if (isBehindScans && !this.recordOf(line)) signedWith(lines, at).forEach(({ node }) => keepWithNext(node))
    }
  }

  /** The end of the lines whose scans are sized together: scans right below each other, or the rows that a cell with scans covers. */
  private endOf(lines: readonly Line[], from: number): number {
    const { node } = lines[from]
    if (isScan(node)) return from + 1 + takeWhile(lines.slice(from + 1), line => isScan(line.node) && !line.beginsPage && this.recordOf(line) === this.recordOf(lines[from])).length
    const cells = cellsOf(node).filter(cell => within(cell, isScan).length)
    return from + Math.max(1, ...cells.map(cell => rowsOver(cell).length))
  }

  /** Sizes the scans in the lines between `from` and `to`. Returns the last line that stays on their page, and the room that is left below it. */
  private fit(lines: readonly Line[], from: number, to: number, stacks: readonly Stack[]): [last: Line, left: number] {
    const { height } = lines[from].page
    const { neighbours, sizes } = bestOf(neighboursOf(lines, from, to, this.records), stacks, lines[from].page)
    stacks.forEach((stack, index) => stack.setSizes(sizes[index]))
    const last = neighbours.below.at(-1)
    // If the form's closing lines were chosen without the blank lines above them, there is no room for the blank ones.
    if (last) takeWhile(lines.slice(to), line => line !== last).filter(line => !neighbours.below.includes(line)).forEach(flatten)

    const [head, above, below] = [neighbours.head, neighbours.above, neighbours.below].map(heightOf)
    const heights = stacks.map((stack, index) => stack.above + sumBy(sizes[index], size => size.height + BELOW) + stack.below)
    const needOnePage = stacks.every(({ isFirst }, index) => isFirst && above + heights[index] + below <= height)
    this.keep(lines, from, to, neighbours, needOnePage)
    // Where words stand above the scans in their cell, the row may not break: the words would stay alone on the page before.
    const areOnTop = stacks.every(({ isFirst, isBelowWords }) => !isFirst || !isBelowWords)
    if (!needOnePage && areOnTop && sizes.some(own => own.length > 1)) lines.slice(from, to).forEach(({ node }) => letBreak(node))

    const used = SPARE + below + (needOnePage ? above + Math.max(...heights) : head + Math.max(...sizes.map(own => own.at(-1)!.height + BELOW)))
    if (neighbours.name.length) {
      const before = takeRightWhile(lines.slice(0, from), line => neighbours.above.includes(line))
      const blanks = takeRightWhile(lines.slice(0, from - before.length), line => line.isBlank && !line.beginsPage)
      if (used + sumBy(blanks, 'height') > height) blanks.forEach(flatten)
    }
    return [last ?? lines[to - 1], height - used]
  }

  private keep(lines: readonly Line[], from: number, to: number, { name, caption }: Neighbours, needOnePage: boolean) {
    for (const { node } of name) keepWithNext(node)
    const own = lines.slice(from, to).map(({ node }) => node)
    if (!needOnePage) return own.length > 1 ? own.forEach(putOnTop) : undefined
    for (const row of own.filter(line => !isScan(line))) keepWhole(row)
    const end = caption.length ? lines.indexOf(caption.at(-1)!) : to - 1
    for (const { node } of lines.slice(from, end)) keepWithNext(node)
    if (caption.length) keepWithNext(caption.at(-1)!.node, false)
  }

  private recordOf({ node }: Line) {
    return recordOf(this.records, node)
  }
}

/** Has the content of a row's cells begin at their top: centred in a cell over several rows and pages, scans are cut off. */
function putOnTop(row: XmlNode): void {
  for (const place of within(row, ({ nodeName }) => nodeName === 'w:vAlign')) xml.modify.remove(place)
}

/** Removes the empty paragraph that is left above a scan where its placeholder stood alone. */
function dropCodeLine(scan: XmlNode): void {
  const before = nodesBefore(scan).at(-1)
  if (!before || !isParagraphNode(before) || find(before, 'w:pPr', 'w:sectPr')) return
  if ((before.childNodes ?? []).every(child => child === findParagraphPropertiesNode(before))) xml.modify.remove(before)
}
