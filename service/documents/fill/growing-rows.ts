import { officeMarkup, TemplateExtension, type ScopeData, type TemplateContext, type XmlNode } from 'easy-template-x'
import { takeWhile } from 'lodash-es'
import { find, isScan, nodesBehind, within } from './nodes'
import { cellBelow } from './place'

const { containingTableCellNode, containingTableRowNode } = officeMarkup.query

/** Rows of a fixed height would cut off the scans in them, and their further pages would be lost. */
export class GrowingRows extends TemplateExtension {
  override async execute(_data: ScopeData, { currentPart }: TemplateContext) {
    for (const scan of within(await currentPart.xmlRoot(), isScan)) letGrow(scan)
  }
}

/** All rows over which its cell goes, and those around their table. */
function letGrow(node: XmlNode): void {
  const cell = containingTableCellNode(node)
  if (!cell) return
  const row = containingTableRowNode(cell)
  const below = nodesBehind(row).filter(({ nodeName }) => nodeName === 'w:tr')
  for (const each of [row, ...takeWhile(below, other => goesOn(cellBelow(cell, other)))]) delete find(each, 'w:trPr', 'w:trHeight')?.attributes?.['w:hRule']
  letGrow(row)
}

/** Whether a cell is part of the one above it. */
function goesOn(cell: XmlNode | undefined): boolean {
  const merge = cell && find(cell, 'w:tcPr', 'w:vMerge')
  return Boolean(merge && merge.attributes?.['w:val'] !== 'restart')
}
