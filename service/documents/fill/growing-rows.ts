import { officeMarkup, TemplateExtension, type ScopeData, type TemplateContext, type XmlNode } from 'easy-template-x'
import { find, isScan, within } from './nodes'
import { rowsOver } from './place'

const { containingTableCellNode } = officeMarkup.query

/** Rows of a fixed height would cut off the scans in them, and lose the scans' further pages. */
export class GrowingRows extends TemplateExtension {
  override async execute(_data: ScopeData, { currentPart }: TemplateContext) {
    for (const scan of within(await currentPart.xmlRoot(), isScan)) letGrow(scan)
  }
}

/** Lets the rows grow that the node's cell covers, and if their table stands in a cell, those that this one covers. */
function letGrow(node: XmlNode): void {
  const cell = containingTableCellNode(node)
  if (!cell) return
  for (const row of rowsOver(cell)) delete find(row, 'w:trPr', 'w:trHeight')?.attributes?.['w:hRule']
  letGrow(cell.parentNode!)
}
