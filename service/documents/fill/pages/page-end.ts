import { officeMarkup, xml, type XmlGeneralNode, type XmlNode, type XmlTextNode } from 'easy-template-x'
import { sumBy } from 'lodash-es'
import { copyOf, element, find, isBlank, isOn, isScan, nodesBehind, sectionOf, sightsIn, turnOn, within } from '../nodes'
import type { Line } from './lines'

const { containingParagraphNode, containingRunNode, findParagraphPropertiesNode, isParagraphNode, isRunPropertiesNode } = officeMarkup.query

/** The look of a line that is one point high, also on a page with a grid. */
export const LOWEST = [
  xml.create.generalNode('w:snapToGrid', { attributes: { 'w:val': '0' } }),
  xml.create.generalNode('w:spacing', { attributes: { 'w:before': '0', 'w:after': '0', 'w:line': '20', 'w:lineRule': 'exact' } }),
]

/** Moves a page break that stands behind a placeholder below all that takes the placeholder's place. Returns what stood behind the break. */
export function endPageBelow(last: XmlNode, code: XmlTextNode): XmlNode[] {
  const paragraph = containingParagraphNode(code)
  const sights = sightsIn(paragraph)
  const end = sights.find((sight, index) => index > sights.indexOf(code) && isPageEnd(sight))
  if (!end) return []
  const run = containingRunNode(end)
  const next = end === sights.at(-1) ? [] : [
    element('w:r', ...run.childNodes!.filter(isRunPropertiesNode).map(copyOf), ...nodesBehind(end).map(taken)),
    ...restBehind(run, paragraph).map(taken),
  ]
  xml.modify.appendChild(last, isScan(last) ? taken(end) : element('w:r', taken(end)))
  return next
}

/** The page break at the end of a paragraph or a scan, if one is there. */
export function pageEndOf(node: XmlNode): XmlNode | undefined {
  if (isScan(node)) return find(node, 'w:br') ?? undefined
  return isParagraphNode(node) ? sightsIn(node).slice(-1).find(isPageEnd) : undefined
}

/** Whether a paragraph has a page break before its words. */
export function beginsWithPageEnd(node: XmlNode): boolean {
  const [first, next] = sightsIn(node) as (XmlNode | undefined)[]
  return Boolean(next && isPageEnd(first!))
}

/** Has a paragraph begin a page by its look, not by a page break before its words: for such a break, Word and WPS print an empty line on the page before. */
export function beginPage(paragraph: XmlNode): void {
  taken(sightsIn(paragraph)[0])
  if (!findParagraphPropertiesNode(paragraph)) xml.modify.insertChild(paragraph, element('w:pPr'), 0)
  const look = findParagraphPropertiesNode(paragraph)
  const behind = (look.childNodes ?? []).findLastIndex(({ nodeName }) => ['w:pStyle', 'w:keepNext', 'w:keepLines'].includes(nodeName))
  turnOn(look, 'w:pageBreakBefore', behind + 1)
}

export function isPageEnd(sight: XmlNode): boolean {
  return sight.nodeName === 'w:br' && sight.attributes?.['w:type'] === 'page'
}

/** Whether nobody would miss a line: it is blank, or only ends a page or a section. */
export function isEmpty({ node, isBlank }: Line): boolean {
  const sights = sightsIn(node)
  return isBlank || isParagraphNode(node) && !isOn(find(node, 'w:pPr', 'w:pageBreakBefore')) && (sights.length ? sights.every(isPageEnd) : Boolean(sectionOf(node)))
}

function emptyBehind(lines: readonly Line[], at: number): readonly Line[] {
  let end = at + 1
  while (end < lines.length && isEmpty(lines[end])) end += 1
  return lines.slice(at + 1, end)
}

/** Removes the page break below a record if the next line begins a page anyway, or none follows: the page between would have nothing but blank lines. */
export function endPageOnce(lines: Line[], at: number): void {
  const blanks = emptyBehind(lines, at)
  const next = at + 1 + blanks.length
  const ends = lines.slice(at, next).filter(({ node }) => pageEndOf(node))
  if (ends.length !== 1) return
  const behind = lines.indexOf(ends[0]) + 1
  if (next < lines.length && !lines.slice(behind, next + 1).some(line => line.isOnNewPage)) return
  const [{ node }] = ends
  taken(pageEndOf(node)!)
  ends[0].isBlank = isBlank(node)
  if (lines[behind]) lines[behind].beginsPage = lines[behind].isOnNewPage
}

/** Removes blank lines at a page's end, which nobody misses: if they found no room, they would take a page of their own. `left` is the room for them. */
export function leaveOutBlanks(lines: readonly Line[], at: number, left: number): void {
  const blanks = emptyBehind(lines, at)
  const behind = lines[at + 1 + blanks.length] as Line | undefined
  const next = lines.slice(at + 1, at + 2 + blanks.length).findIndex(line => line.beginsPage)
  // If a section ends among the blank lines, the next one may go on on the same page, and the lines are meant to part the two.
  const findNoRoom = sumBy(blanks, 'height') > left && !blanks.some(({ node }) => sectionOf(node))
  // Below lines to sign on, blank ones give way only to scans and to lines that are kept with the next one: any other title would move up and end the page without its text.
  const needRoom = lines[at].hasScans || behind && within(behind.node, node => isScan(node) || node.nodeName === 'w:keepNext' && isOn(node as XmlGeneralNode)).length > 0
  if (next < 0 && behind && !(findNoRoom && needRoom)) return
  // Word needs a paragraph behind a table: one of the blank lines, unless words follow.
  const areNeeded = lines[at].node.nodeName === 'w:tr' && behind?.node.nodeName !== 'w:p'
  for (const line of blanks.slice(0, next < 0 ? undefined : next)) {
    const { node } = line
    if (!areNeeded && !sectionOf(node) && (node.childNodes ?? []).every(child => child === findParagraphPropertiesNode(node))) taken(node)
    else flatten(line)
  }
  if (behind && next === blanks.length && isParagraphNode(behind.node) && beginsWithPageEnd(behind.node)) beginPage(behind.node)
}

export function flatten({ node }: Line): void {
  const [look, section] = [findParagraphPropertiesNode(node), sectionOf(node)]
  if (look) xml.modify.remove(look)
  xml.modify.insertChild(node, element('w:pPr', ...LOWEST.map(copyOf), ...section ? [section] : []), 0)
}

/** What follows a run in its paragraph, also outside the link or content control that the run may stand in. */
function restBehind(node: XmlNode, paragraph: XmlNode): XmlNode[] {
  return node === paragraph ? [] : [...nodesBehind(node), ...restBehind(node.parentNode!, paragraph)]
}

function taken(node: XmlNode): XmlNode {
  xml.modify.remove(node)
  return node
}
