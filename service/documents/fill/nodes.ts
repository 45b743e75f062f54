import { officeMarkup, xml, XmlNodeType, type XmlGeneralNode, type XmlNode } from 'easy-template-x'

/** What one sees in a paragraph beside its words. */
const SIGHTS = ['w:br', 'w:sym', 'w:drawing', 'w:pict', 'w:object', 'mc:AlternateContent']

export function element(name: string, ...childNodes: XmlNode[]): XmlNode {
  return xml.create.generalNode(name, { childNodes })
}

export function copyOf(node: XmlNode): XmlNode {
  return xml.create.cloneNode(node, true)
}

export function find(node: XmlNode, ...path: string[]): XmlGeneralNode | null {
  return xml.query.findByPath(node, XmlNodeType.General, ...path)
}

/** Whether a paragraph or a row has a property. WPS writes also those that it doesn't have, with the value 0. */
export function isOn(property: XmlGeneralNode | null | undefined): boolean {
  return Boolean(property && !['0', 'false', 'off'].includes(property.attributes?.['w:val'] ?? ''))
}

/** Turns a property on, also where WPS has written that it is off. A missing one is inserted at `place`. */
export function turnOn(look: XmlNode, name: string, place: number): void {
  const own = find(look, name)
  if (own) own.attributes = {}
  else xml.modify.insertChild(look, element(name), place)
}

/** Whether a node marks the place of a scan, which is put there once its page is known. */
export const isScan = ({ nodeName }: XmlNode) => nodeName === 'scan'

export function nodesBefore(node: XmlNode): XmlNode[] {
  const siblings = node.parentNode!.childNodes!
  return siblings.slice(0, siblings.indexOf(node))
}

export function nodesBehind(node: XmlNode): XmlNode[] {
  const siblings = node.parentNode!.childNodes!
  return siblings.slice(siblings.indexOf(node) + 1)
}

/** Replaces nodes that stand one behind the other. */
export function replace(nodes: readonly XmlNode[], others: readonly XmlNode[]): void {
  for (const other of others) xml.modify.insertBefore(other, nodes[0])
  // The library still visits placeholders behind a list in the replaced nodes, and needs an element around them.
  const former = element('former')
  for (const node of nodes) {
    xml.modify.remove(node)
    xml.modify.appendChild(former, node)
  }
}

export function within(node: XmlNode, isWanted: (node: XmlNode) => boolean): XmlNode[] {
  return isWanted(node) ? [node] : (node.childNodes ?? []).flatMap(child => within(child, isWanted))
}

/** The words and pictures in a node. */
export function sightsIn(node: XmlNode): XmlNode[] {
  if (xml.query.isTextNode(node)) return node.textContent.trim() ? [node] : []
  return SIGHTS.includes(node.nodeName) ? [node] : (node.childNodes ?? []).flatMap(sightsIn)
}

/** Whether a paragraph is nothing but an empty line. Lines to sign on are none: they are made of tabs or underlined blanks. */
export function isBlank(node: XmlNode): boolean {
  const isToSignOn = ({ nodeName }: XmlNode) => nodeName === 'w:tab' || nodeName === 'w:u'
  return node.nodeName === 'w:p' && !sightsIn(node).length && !(node.childNodes ?? []).some(child => child.nodeName !== 'w:pPr' && within(child, isToSignOn).length) && !['w:sectPr', 'w:pBdr'].some(name => find(node, 'w:pPr', name)) && !isOn(find(node, 'w:pPr', 'w:pageBreakBefore'))
}

/** The section that ends with a paragraph, which describes its pages. */
export function sectionOf(paragraph: XmlNode): XmlNode | null {
  return find(paragraph, 'w:pPr', 'w:sectPr')
}

/** Ends a section with a paragraph, or with a scan. */
export function endSection(last: XmlNode, section: XmlNode): void {
  if (last.nodeName === 'scan') return xml.modify.appendChild(last, section)
  if (!officeMarkup.query.findParagraphPropertiesNode(last)) xml.modify.insertChild(last, element('w:pPr'), 0)
  xml.modify.appendChild(officeMarkup.query.findParagraphPropertiesNode(last), section)
}
