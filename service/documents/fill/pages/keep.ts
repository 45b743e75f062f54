import { officeMarkup, xml, type XmlNode } from 'easy-template-x'
import { element, find, isScan, turnOn, within } from '../nodes'

const { findParagraphPropertiesNode } = officeMarkup.query

/** Keeps a paragraph, a scan or a row on one page with what stands below it. A row is kept there by its paragraphs. */
export function keepWithNext(line: XmlNode, isKept = true): void {
  for (const node of within(line, ({ nodeName }) => ['w:p', 'scan'].includes(nodeName))) {
    if (!isScan(node) && !findParagraphPropertiesNode(node)) xml.modify.insertChild(node, element('w:pPr'), 0)
    const look = isScan(node) ? node : findParagraphPropertiesNode(node)
    const place = isScan(node) || find(look, 'w:pStyle') ? 1 : 0
    if (isKept) turnOn(look, 'w:keepNext', place)
    else if (!find(look, 'w:keepNext')) xml.modify.insertChild(look, xml.create.generalNode('w:keepNext', { attributes: { 'w:val': '0' } }), place)
  }
}

/** Keeps a row on one page, which could otherwise end between the row's words and its scan. */
export function keepWhole(row: XmlNode): void {
  if (!find(row, 'w:trPr')) xml.modify.insertChild(row, element('w:trPr'), find(row, 'w:tblPrEx') ? 1 : 0)
  turnOn(find(row, 'w:trPr')!, 'w:cantSplit', 0)
}

/** Lets a row go over several pages. A row that needs them, but may not break, would begin on a new page and leave the rest of the one before empty. */
export function letBreak(row: XmlNode): void {
  const fixed = find(row, 'w:trPr', 'w:cantSplit')
  if (fixed) xml.modify.remove(fixed)
}
