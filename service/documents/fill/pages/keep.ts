import { officeMarkup, xml, type XmlNode } from 'easy-template-x'
import { element, find, isScan, within } from '../nodes'

const { findParagraphPropertiesNode } = officeMarkup.query

/** Keeps a paragraph, a scan or a row on one page with what stands below it. Office programs look at a row's paragraphs for that. */
export function keepWithNext(line: XmlNode, isKept = true): void {
  for (const node of within(line, ({ nodeName }) => ['w:p', 'scan'].includes(nodeName))) {
    if (!isScan(node) && !findParagraphPropertiesNode(node)) xml.modify.insertChild(node, element('w:pPr'), 0)
    const look = isScan(node) ? node : findParagraphPropertiesNode(node)
    if (find(look, 'w:keepNext')) continue
    const keepNext = xml.create.generalNode('w:keepNext', isKept ? {} : { attributes: { 'w:val': '0' } })
    xml.modify.insertChild(look, keepNext, isScan(node) || find(look, 'w:pStyle') ? 1 : 0)
  }
}

/** A row's page would end between its words and the scan otherwise. */
export function keepWhole(row: XmlNode): void {
  if (!find(row, 'w:trPr')) xml.modify.insertChild(row, element('w:trPr'), find(row, 'w:tblPrEx') ? 1 : 0)
  if (!find(row, 'w:trPr', 'w:cantSplit')) xml.modify.insertChild(find(row, 'w:trPr')!, element('w:cantSplit'), 0)
}

/** A row that may not break begins on a page of its own where it needs several, and leaves the one before empty. */
export function letBreak(row: XmlNode): void {
  const fixed = find(row, 'w:trPr', 'w:cantSplit')
  if (fixed) xml.modify.remove(fixed)
}
