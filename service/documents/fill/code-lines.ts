import type { TemplateContext, XmlNode } from 'easy-template-x'
import { difference } from 'lodash-es'
import { looksIn } from './looks'
import { find, isBlank, sightsIn } from './nodes'
import { cellsOf } from './place'

/** Leaves out the rows and numbered lines at a list's ends that held only its placeholders: each record would repeat them, empty. */
export async function withoutCodeLines(nodes: readonly XmlNode[], list: readonly XmlNode[], context: TemplateContext): Promise<XmlNode[]> {
  const ends = list.length > 1 ? [list[0], list.at(-1)!] : []
  const codeLines = await Promise.all(ends.map(async end => await isCodeLine(end, context) ? [end] : []))
  return difference(nodes, codeLines.flat())
}

/** Whether a row, or a numbered line, is empty without its placeholder. Other blank lines stay: they keep records apart. */
async function isCodeLine(node: XmlNode, context: TemplateContext): Promise<boolean> {
  if (node.nodeName === 'w:tr') return !sightsIn(node).length && !cellsOf(node).some(cell => find(cell, 'w:tcPr', 'w:vMerge')?.attributes?.['w:val'] === 'restart')
  if (!isBlank(node)) return false
  const number = (await looksIn(context))(node, 'w:numPr')
  return Boolean(number && find(number, 'w:numId')?.attributes?.['w:val'] !== '0')
}
