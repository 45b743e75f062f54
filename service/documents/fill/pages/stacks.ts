import { officeMarkup, xml, type XmlGeneralNode, type XmlNode } from 'easy-template-x'
import { sumBy, takeRightWhile, takeWhile } from 'lodash-es'
import type { Room } from '../../word/page'
import { roomInCell } from '../columns'
import { isScan, nodesBefore, nodesBehind, sightsIn, within } from '../nodes'
import type { Enclosures, Scan } from '../scans'
import type { HeightOf } from './lines'
import { CARD, READABLE } from './scan-sizes'

const { containingTableCellNode } = officeMarkup.query

/** Scans that stand right below each other. */
export interface Stack {
  pages: readonly Scan[]
  areSides: boolean
  /** The least width at which the scans can be read. */
  readable: number
  width: number
  /** Whether no other scans stand above these in their cell. */
  isFirst: boolean
  /** How high the words are above and below the scans in their cell. */
  above: number
  below: number
  /** Whether words stand above the scans in their cell, not only blank lines. */
  isBelowWords: boolean
  setSizes: (sizes: readonly Room[]) => void
}

/** The stacks in a table's rows, or the one outside of tables. */
export function stacksIn(lines: readonly XmlNode[], page: number, heightOf: HeightOf, enclosures: Enclosures, cards: ReadonlySet<number>): Stack[] {
  const fileOf = (mark: XmlNode) => Number(xml.query.lastTextChild(mark).textContent)
  const pagesOf = (mark: XmlNode) => enclosures.get(fileOf(mark)) as readonly Scan[]
  const marks = lines.flatMap(line => within(line, isScan)) as XmlGeneralNode[]
  return marks.filter((mark, index) => !index || mark !== nodesBehind(marks[index - 1])[0]).map((first) => {
    const stack = [first, ...takeWhile(nodesBehind(first) as XmlGeneralNode[], mark => marks.includes(mark))]
    const cell = containingTableCellNode(first)
    const pages = stack.flatMap(pagesOf)
    const before = cell ? besideInRow(first, lines, each => takeRightWhile(nodesBefore(each), holdsNoScan)) : []
    const isCard = stack.every(mark => cards.has(fileOf(mark)))
    return {
      pages,
      areSides: pages.length === 2 && (isCard || pages.every(isCardShaped)),
      readable: isCard ? CARD : READABLE,
      width: cell ? roomInCell(cell, page) : page,
      isFirst: !cell || !nodesBefore(first).some(isScan),
      above: sumBy(before, heightOf),
      below: cell ? sumBy(besideInRow(stack.at(-1)!, lines, each => takeWhile(nodesBehind(each), holdsNoScan)), heightOf) : 0,
      isBelowWords: before.some(node => sightsIn(node).length > 0),
      setSizes(sizes) {
        let given = 0
        for (const mark of stack) mark.attributes = { sizes: sizes.slice(given, given += pagesOf(mark).length).map(({ width, height }) => `${width}x${height}`).join(' ') }
      },
    }
  })
}

/** Other papers are hardly ever so much wider than high. */
const isCardShaped = ({ width, height }: Scan) => width >= 1.5 * height

const holdsNoScan = (node: XmlNode) => !within(node, isScan).length

/** What stands above or below a scan in its row, also around a table within the row's cell. */
function besideInRow(node: XmlNode, rows: readonly XmlNode[], sideOf: (node: XmlNode) => XmlNode[]): XmlNode[] {
  if (rows.includes(node)) return []
  const parent = node.parentNode!
  return [...parent.nodeName === 'w:tr' ? [] : sideOf(node), ...besideInRow(parent, rows, sideOf)]
}
