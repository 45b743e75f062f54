import { xml, type XmlNode } from 'easy-template-x'
import { sumBy } from 'lodash-es'
import { roomAt, type Page } from '../../word/page'
import type { Look } from '../looks'
import { find, isBlank, isOn, isScan, sectionOf, within } from '../nodes'
import type { Measured } from './laying-out'
import { beginsWithPageEnd, pageEndOf } from './page-end'

/** What stands below each other on the pages: a paragraph, a table's row, or a scan. */
export interface Line {
  node: XmlNode
  /** Without its scans, in twentieths of a point. */
  height: number
  page: Page
  hasScans: boolean
  isBlank: boolean
  /** Whether the line has to stay on one page with the next one. */
  isKept: boolean
  /** Whether the line stands on top of a page, also if only by a page break before it. */
  beginsPage: boolean
  /** Whether the line begins a page by its own look, or as a section's first one. */
  isOnNewPage: boolean
}

/** What `w:line` says for single spacing, where the distance of lines goes by their letters. */
const SINGLE = 240

export type HeightOf = (node: XmlNode) => number

const isLine = ({ nodeName }: XmlNode) => ['w:p', 'w:tr', 'scan'].includes(nodeName)
const isParagraph = ({ nodeName }: XmlNode) => nodeName === 'w:p'

/** Where nothing was measured, lines have no height. */
export function linesIn(main: XmlNode, measured: Measured | undefined, look: Look): { lines: Line[], heightOf: HeightOf } {
  const places = measured ? placesIn(main) : new Map<XmlNode, string>()
  const measuredAt = (node: XmlNode) => measured?.get(places.get(node)!)
  const heightOf = (node: XmlNode) => sumBy(within(node, isLine), line => isScan(line) ? 0 : measuredAt(line)?.height ?? 0)
  const nodes = within(find(main, 'w:body')!, isLine)
  const sections = sectionsOf(nodes, find(main, 'w:body', 'w:sectPr'))
  const pages = new Map(sections.map(section => [section, roomAt(section ? xml.parser.serializeNode(section) : '', 0)]))
  const lines = nodes.map((node, at): Line => {
    const [paragraph] = within(node, isParagraph) as (XmlNode | undefined)[]
    const has = (name: string) => Boolean(paragraph && isOn(look(paragraph, name)))
    const section = sections[at]
    const beginsSection = at > 0 && section !== sections[at - 1] && !(section && find(section, 'w:type')?.attributes?.['w:val'] === 'continuous')
    const isOnNewPage = beginsSection || has('w:pageBreakBefore')
    const page = pages.get(section)!
    const height = measuredAt(node)?.page ?? page.height
    const roomAbove = paragraph && measuredAt(node)?.isOnTop ? Number(look(paragraph, 'w:spacing', 'w:before')?.attributes?.['w:before'] ?? 0) : 0
    const roomBetween = paragraph === node ? sumBy(measuredAt(node)?.letters ?? [], letter => roomLacking(letter, paragraph, page.line, look)) : 0
    return {
      node,
      height: heightOf(node) + roomAbove + roomBetween,
      // A grid has no room for a part of a line.
      page: { ...page, height: height - height % page.line },
      hasScans: within(node, isScan).length > 0,
      isBlank: isBlank(node),
      isKept: has('w:keepNext'),
      beginsPage: isOnNewPage || !at || Boolean(pageEndOf(nodes[at - 1])) || beginsWithPageEnd(node),
      isOnNewPage,
    }
  })
  return { lines, heightOf }
}

/**
 * How much higher a heading's line is than the library has measured it. Office programs round its letters up to the page's grid and then add the room
 * between lines; the library adds that first and rounds the sum.
 */
function roomLacking(letter: number, paragraph: XmlNode, grid: number, look: Look): number {
  if (grid === 1 || letter <= grid) return 0
  const spacing = look(paragraph, 'w:spacing', 'w:line')?.attributes ?? {}
  const times = Number(spacing['w:line'] ?? SINGLE) / SINGLE
  const snap = look(paragraph, 'w:snapToGrid')
  if (times <= 1 || !['auto', undefined].includes(spacing['w:lineRule']) || (snap && !isOn(snap))) return 0
  const rounded = Math.ceil(letter / grid) * grid
  return rounded + (times - 1) * letter - Math.max(times * grid, rounded)
}

/** The section that each line stands in, which is described at its end. */
function sectionsOf(lines: readonly XmlNode[], last: XmlNode | null): (XmlNode | null)[] {
  let section = last
  return lines.toReversed().map(line => section = (isScan(line) ? find(line, 'w:sectPr') : isParagraph(line) ? sectionOf(line) : null) ?? section).toReversed()
}

/** The place of each element, such as "0.0.3", by which the library names it. Texts and comments aren't counted. */
function placesIn(root: XmlNode): Map<XmlNode, string> {
  const places = new Map([[root, '0']])
  // This loop also visits the nodes that it adds.
  for (const [node, place] of places) {
    const elements = (node.childNodes ?? []).filter(({ nodeName }) => !nodeName.startsWith('#'))
    elements.forEach((child, at) => places.set(child, `${place}.${at}`))
  }
  return places
}
