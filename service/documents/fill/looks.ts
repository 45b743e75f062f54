import type { Docx, TemplateContext, XmlGeneralNode, XmlNode } from 'easy-template-x'
import { RELATION } from '../word/relations'
import { find } from './nodes'

/** More styles than are ever based on each other. */
const DEEPEST = 20

/** Finds a property of a paragraph's look by its name: the paragraph's own, or else that of the nearest style. One without the `attribute` doesn't count. */
export type Look = (paragraph: XmlNode, name: string, attribute?: string) => XmlGeneralNode | undefined

/** The looks in each file, kept since every list there asks for them: reading a file's styles takes as long as filling some lists. */
const read = new WeakMap<Docx, Promise<Look>>()

export function looksIn({ docx }: TemplateContext): Promise<Look> {
  const looks = read.get(docx) ?? readLooks(docx)
  read.set(docx, looks)
  return looks
}

async function readLooks(docx: Docx): Promise<Look> {
  const sheet = await docx.mainDocument.getFirstPartByType(`${RELATION}styles`)
  const styles = new Map((await sheet?.xmlRoot())?.childNodes?.map(style => [(style as XmlGeneralNode).attributes?.['w:styleId'], style]))
  return (paragraph, name, attribute) => {
    let look: XmlNode | undefined = paragraph
    let style = find(paragraph, 'w:pPr', 'w:pStyle')
    for (let depth = 0; look && depth < DEEPEST; depth += 1) {
      const found = find(look, 'w:pPr', name)
      if (found && (!attribute || found.attributes?.[attribute])) return found
      look = styles.get(style?.attributes?.['w:val'])
      style = look ? find(look, 'w:basedOn') : null
    }
    return undefined
  }
}
