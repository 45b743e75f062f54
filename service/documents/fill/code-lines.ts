import type { TemplateContext, XmlNode } from 'easy-template-x'
import { difference } from 'lodash-es'
import { RELATION } from '../word/relations'
import { find, isBlank, sightsIn } from './nodes'
import { cellsOf } from './place'

/** More styles than are ever based on each other. */
const DEEPEST = 20

/** Leaves out the rows and numbered lines at a list's ends that held only its codes: they would be seen, empty, beside each record. */
export async function withoutCodeLines(nodes: readonly XmlNode[], list: readonly XmlNode[], context: TemplateContext): Promise<XmlNode[]> {
  const ends = list.length > 1 ? [list[0], list.at(-1)!] : []
  const codeLines = await Promise.all(ends.map(async end => await isCodeLine(end, context) ? [end] : []))
  return difference(nodes, codeLines.flat())
}

/** Other blank lines keep records apart. */
async function isCodeLine(node: XmlNode, context: TemplateContext): Promise<boolean> {
  if (node.nodeName === 'w:tr') return !sightsIn(node).length && !cellsOf(node).some(cell => find(cell, 'w:tcPr', 'w:vMerge')?.attributes?.['w:val'] === 'restart')
  return isBlank(node) && isNumbered(node, context)
}

/** By itself, or by its style. */
async function isNumbered(paragraph: XmlNode, { docx }: TemplateContext): Promise<boolean> {
  const sheet = await docx.mainDocument.getFirstPartByType(`${RELATION}styles`)
  const styles = (await sheet?.xmlRoot())?.childNodes ?? []
  let look: XmlNode | undefined = paragraph
  let style = find(paragraph, 'w:pPr', 'w:pStyle')
  for (let depth = 0; look && depth < DEEPEST; depth += 1) {
    const number = find(look, 'w:pPr', 'w:numPr')
    if (number) return find(number, 'w:numId')?.attributes?.['w:val'] !== '0'
    const id = style?.attributes?.['w:val']
    look = styles.find(each => each.nodeName === 'w:style' && each.attributes?.['w:styleId'] === id)
    style = look ? find(look, 'w:basedOn') : null
  }
  return false
}
