import { officeMarkup, xml, type XmlNode, type XmlTextNode } from 'easy-template-x'
import { dropRightWhile, takeWhile } from 'lodash-es'
import { copyOf, element, find, isBlank, isScan, nodesBehind, sectionOf, sightsIn } from './nodes'

const { containingParagraphNode, containingRunNode, findParagraphPropertiesNode, isParagraphNode, isRunPropertiesNode } = officeMarkup.query

/** What stands before it in a paragraph's look. */
const BEFORE_PAGE_START = ['w:pStyle', 'w:keepNext', 'w:keepLines']

/** Ends a page below all that takes a code's place, where the template ends it behind the code. Gives what stood on the next page. */
export function endPageBelow(last: XmlNode, code: XmlTextNode): XmlNode[] {
  const paragraph = containingParagraphNode(code)
  const sights = sightsIn(paragraph)
  const end = sights.find((sight, index) => index > sights.indexOf(code) && sight.nodeName === 'w:br' && sight.attributes?.['w:type'] === 'page')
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
 * Lines that only end the page below a table would take one of their own, where a scan leaves them no room, and so would blank lines of the list above its
 * next table. What follows begins a page in their place.
 */
export function beginPageBelow(table: XmlNode, list: readonly XmlNode[]): void {
  const behind = nodesBehind(table)
  const lines = dropRightWhile(takeWhile(behind, line => isBlank(line) || isPageEnd(line)), line => isBlank(line) && !list.includes(line))
  const following: XmlNode | undefined = behind[lines.length]
  const beginsPage = Boolean(following && find(following, 'w:pPr', 'w:pageBreakBefore'))
  if (!lines.length || lines.filter(isPageEnd).length + Number(beginsPage) !== 1) return
  // Tables need a paragraph between them, and so does the document's end.
  const next = following && isParagraphNode(following) ? following : lines.pop()!
  if (isPageEnd(next)) xml.modify.remove(sightsIn(next)[0])
  if (!findParagraphPropertiesNode(next)) xml.modify.insertChild(next, element('w:pPr'), 0)
  const look = findParagraphPropertiesNode(next)
  const place = (look.childNodes ?? []).filter(({ nodeName }) => BEFORE_PAGE_START.includes(nodeName)).length
  if (!beginsPage && following?.nodeName !== 'w:sectPr') xml.modify.insertChild(look, element('w:pageBreakBefore'), place)
  // Tables of contents refer to them.
  const bookmarks = lines.flatMap(line => line.childNodes ?? []).filter(({ nodeName }) => nodeName.startsWith('w:bookmark'))
  for (const bookmark of bookmarks.toReversed()) xml.modify.insertAfter(taken(bookmark), look)
  for (const line of lines) xml.modify.remove(line)
}

function isPageEnd(node: XmlNode): boolean {
  const sights = sightsIn(node)
  return isParagraphNode(node) && !sectionOf(node) && sights.length === 1 && sights[0].nodeName === 'w:br' && sights[0].attributes?.['w:type'] === 'page'
}

/** Links and content controls have runs of their own. */
function restBehind(node: XmlNode, paragraph: XmlNode): XmlNode[] {
  return node === paragraph ? [] : [...nodesBehind(node), ...restBehind(node.parentNode!, paragraph)]
}

function taken(node: XmlNode): XmlNode {
  xml.modify.remove(node)
  return node
}
