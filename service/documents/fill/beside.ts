import { officeMarkup, xml, type XmlNode, type XmlTextNode } from 'easy-template-x'
import { sectionOf, sightsIn } from './nodes'

/** A paragraph at the beginning or the end of a list that isn't part of it. */
export interface Beside {
  paragraph: XmlNode
  /** Seals and text boxes between the list and its code. */
  boxes: XmlNode[]
}

/**
 * What stands before a list's opening code, or behind its closing one, isn't part of the list where the code ends or begins its paragraph, unless only a
 * record can fill it.
 */
export function besideOf(code: XmlTextNode, isOpening: boolean, isOfRecord: (name: string) => boolean): Beside | undefined {
  const paragraph = officeMarkup.query.containingParagraphNode(code)
  const sights = sightsIn(paragraph)
  const at = sights.indexOf(code)
  const boxes = isOpening ? sights.slice(at + 1) : sights.slice(0, at)
  const others = sights.toSpliced(at, 1)
  const endsPages = isOpening && sectionOf(paragraph)
  if (!(others.length || endsPages) || !boxes.every(isAnchored) || others.flatMap(namesIn).some(isOfRecord)) return undefined
  return { paragraph, boxes }
}

/** Whether a picture or text box stands anywhere on the page, whatever its place among the words is. */
function isAnchored(sight: XmlNode): boolean {
  return /<wp:anchor[ >]|position:absolute/.test(xml.parser.serializeNode(sight))
}

function namesIn(sight: XmlNode): string[] {
  return Array.from(xml.parser.serializeNode(sight).matchAll(/\{\{\s*(\w+)/g), ([, name]) => name)
}
