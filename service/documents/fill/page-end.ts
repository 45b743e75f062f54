import { officeMarkup, xml, type XmlNode, type XmlTextNode } from 'easy-template-x'
import { copyOf, element, isScan, nodesBehind, sightsIn } from './nodes'

const { containingParagraphNode, containingRunNode, isRunPropertiesNode } = officeMarkup.query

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

/** Links and content controls have runs of their own. */
function restBehind(node: XmlNode, paragraph: XmlNode): XmlNode[] {
  return node === paragraph ? [] : [...nodesBehind(node), ...restBehind(node.parentNode!, paragraph)]
}

function taken(node: XmlNode): XmlNode {
  xml.modify.remove(node)
  return node
}
