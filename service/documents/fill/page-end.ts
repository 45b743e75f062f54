import { officeMarkup, xml, type XmlNode, type XmlTextNode } from 'easy-template-x'
import { takeWhile } from 'lodash-es'
import { copyOf, element, find, isBlank, isScan, nodesBehind, sectionOf, sightsIn } from './nodes'

const { containingParagraphNode, containingRunNode, findParagraphPropertiesNode, isParagraphNode, isRunPropertiesNode } = officeMarkup.query

/** A line of one point, which a grid would make higher. */
const LOWEST = [
  xml.create.generalNode('w:snapToGrid', { attributes: { 'w:val': '0' } }),
  xml.create.generalNode('w:spacing', { attributes: { 'w:before': '0', 'w:after': '0', 'w:line': '20', 'w:lineRule': 'exact' } }),
]

/** Ends a page below all that takes a code's place, where the template ends it behind the code. Gives what stood on the next page. */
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

/**
 * Lines that only end a page would take one of their own where a scan leaves them no room, and so would blank ones before them. Nobody sees how high they
 * are: they become as low as can be.
 */
export function flattenPageEnd(above: XmlNode): void {
  const behind = nodesBehind(above)
  const lines = takeWhile(behind, isBlank)
  const next: XmlNode | undefined = behind[lines.length]
  if (!next) return
  if (onlyEndsPage(next)) lines.push(next)
  else if (!beginsPage(next)) return
  for (const line of lines) {
    const [look, section] = [findParagraphPropertiesNode(line), sectionOf(line)]
    if (look) xml.modify.remove(look)
    xml.modify.insertChild(line, element('w:pPr', ...LOWEST.map(copyOf), ...section ? [section] : []), 0)
  }
}

export function onlyEndsPage(node: XmlNode): boolean {
  if (!isParagraphNode(node) || find(node, 'w:pPr', 'w:pageBreakBefore')) return false
  const sights = sightsIn(node)
  if (sights.length) return sights.length === 1 && isPageEnd(sights[0])
  // How a section begins is told at its own end.
  const next = nodesBehind(node).map(each => each.nodeName === 'w:sectPr' ? each : sectionOf(each)).find(Boolean)
  return Boolean(sectionOf(node) && next && find(next, 'w:type')?.attributes?.['w:val'] !== 'continuous')
}

function beginsPage(node: XmlNode): boolean {
  return node.nodeName === 'w:sectPr' || isParagraphNode(node) && (Boolean(find(node, 'w:pPr', 'w:pageBreakBefore')) || sightsIn(node).slice(0, 1).some(isPageEnd))
}

function isPageEnd(sight: XmlNode): boolean {
  return sight.nodeName === 'w:br' && sight.attributes?.['w:type'] === 'page'
}

/** Links and content controls have runs of their own. */
function restBehind(node: XmlNode, paragraph: XmlNode): XmlNode[] {
  return node === paragraph ? [] : [...nodesBehind(node), ...restBehind(node.parentNode!, paragraph)]
}

function taken(node: XmlNode): XmlNode {
  xml.modify.remove(node)
  return node
}
