import { officeMarkup, TemplateExtension, type ScopeData, type TemplateContext, type XmlNode } from 'easy-template-x'
import { find, isScan, within } from './nodes'
import { rowsOver } from './place'

const { containingTableCellNode } = officeMarkup.query

/** Rows of a fixed height would cut off the scans in them, and their further pages would be lost. */
export class GrowingRows extends TemplateExtension {
  override async execute(_data: ScopeData, { currentPart }: TemplateContext) {
    for (const scan of within(await currentPart.xmlRoot(), isScan)) letGrow(scan)
  }
}

/** Lets all rows grow over which the node's cell goes, and those around their table. */
function letGrow(node: XmlNode): void {
  const cell = containingTableCellNode(node)
  if (!cell) return
  for (const row of rowsOver(cell)) delete find(row, 'w:trPr', 'w:trHeight')?.attributes?.['w:hRule']
  letGrow(cell.parentNode!)
}
