import { officeMarkup, xml, type XmlNode, type XmlTextNode } from 'easy-template-x'
import { sectionOf, sightsIn } from './nodes'

/** The paragraph of a list's opening or closing placeholder, if it isn't part of the list. */
export interface Beside {
  paragraph: XmlNode
  /** Its seals and text boxes that stand between the placeholder and the list. */
  boxes: XmlNode[]
}

/**
 * A list's opening placeholder at the end of a paragraph, or its closing one at the beginning, isn't part of the list, and neither are the words beside it,
 * unless only a record can fill these.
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

/** Whether a picture or text box has a place of its own on the page, wherever it stands among the words. */
function isAnchored(sight: XmlNode): boolean {
  return /<wp:anchor[ >]|position:absolute/.test(xml.parser.serializeNode(sight))
}

function namesIn(sight: XmlNode): string[] {
  return Array.from(xml.parser.serializeNode(sight).matchAll(/\{\{\s*(\w+)/g), ([, name]) => name)
}
