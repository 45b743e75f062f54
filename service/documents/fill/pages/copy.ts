import { xml, type XmlNode } from 'easy-template-x'
import { mainPath, type WordParts } from '../../word/read'
import { RELATION, relationsOf, setRelations, targetPath } from '../../word/relations'
import { writeWord } from '../../word/write'
import { HEAD } from '../../word/xml'
import { copyOf, element, find, isScan, within } from '../nodes'
import { beginPage, beginsWithPageEnd, LOWEST } from './page-end'

/** The kinds of parts of a Word file that decide how high its text is. */
const NEEDED = ['styles', 'numbering', 'settings', 'theme', 'header', 'footer', 'footnotes', 'endnotes']

const PICTURES = ['w:drawing', 'w:pict', 'w:object', 'mc:AlternateContent']

const WORD = 'xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"'
const TYPE = 'application/vnd.openxmlformats-officedocument.'

/** The page that office programs take where a section doesn't describe its own. */
const PAGE = Object.entries<Record<string, string>>({
  'w:pgSz': { 'w:w': '11906', 'w:h': '16838' },
  'w:pgMar': { 'w:top': '1440', 'w:right': '1800', 'w:bottom': '1440', 'w:left': '1800', 'w:header': '851', 'w:footer': '992', 'w:gutter': '0' },
})

/**
 * A copy of a filled document, to measure its lines: without pictures, and with a line of one point in place of each scan. All paragraphs and rows keep their
 * places in the text, by which their heights are found afterwards.
 */
export function copyToLayOut(template: WordParts, main: XmlNode): Buffer {
  const path = mainPath(template)
  const relations = relationsOf(template, path).filter(({ type, external }) => !external && NEEDED.includes(kindOf(type)))
  const parts: WordParts = new Map()
  for (const relation of relations) {
    const part = template.get(targetPath(path, relation))
    if (part) parts.set(targetPath(path, relation), part)
  }
  const add = (kind: string, change: (root: XmlNode) => void) => {
    let relation = relations.find(({ type }) => kindOf(type) === kind)
    if (!relation) relations.push(relation = { id: `own-${kind}`, type: `${RELATION}${kind}`, target: `/word/own-${kind}.xml`, external: false })
    const name = targetPath(path, relation)
    const root = xml.parser.parse(parts.get(name)?.toString() ?? `${HEAD}<w:${kind} ${WORD}/>`)
    change(root)
    parts.set(name, Buffer.from(xml.parser.serializeFile(root)))
  }
  // Where a document doesn't say how far its paragraphs stand apart, the library that lays it out would leave room between them.
  add('styles', styles => at(styles, 'w:docDefaults', 'w:pPrDefault'))
  // Without this setting, the library wouldn't fit the lines in cells to the page's grid.
  add('settings', settings => at(settings, 'w:compat', 'w:adjustLineHeightInTable'))
  const copy = bare(main)
  const body = find(copy, 'w:body')!
  if (!find(body, 'w:sectPr')) xml.modify.appendChild(body, element('w:sectPr'))
  for (const section of within(copy, ({ nodeName }) => nodeName === 'w:sectPr')) {
    for (const [name, attributes] of PAGE) if (!find(section, name)) xml.modify.appendChild(section, xml.create.generalNode(name, { attributes }))
  }
  parts.set(path, Buffer.from(xml.parser.serializeFile(copy)))
  const typeOf = (kind: string) => TYPE + (kind === 'theme' ? 'theme+xml' : `wordprocessingml.${kind}+xml`)
  const types = [[path, 'document.main'], ...relations.map(relation => [targetPath(path, relation), kindOf(relation.type)])]
    .map(([name, kind]) => `<Override PartName="/${name}" ContentType="${typeOf(kind)}"/>`)
  parts.set('[Content_Types].xml', Buffer.from(`${HEAD}<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>${types.join('')}</Types>`))
  setRelations(parts, '', [{ id: 'document', type: `${RELATION}officeDocument`, target: path, external: false }])
  setRelations(parts, path, relations)
  return writeWord(parts)
}

const kindOf = (type: string) => type.slice(type.lastIndexOf('/') + 1)

/** The element at a path below a node. What is missing of the path is made. */
function at(node: XmlNode, ...path: string[]): XmlNode {
  return path.reduce((parent, name) => {
    const child = find(parent, name) ?? element(name)
    if (!child.parentNode) xml.modify.appendChild(parent, child)
    return child
  }, node)
}

function bare(node: XmlNode): XmlNode {
  if (xml.query.isTextNode(node) || xml.query.isCommentNode(node)) return copyOf(node)
  if (isScan(node)) {
    const [section, end] = ['w:sectPr', 'w:br'].map(name => within(node, ({ nodeName }) => nodeName === name).map(copyOf))
    return element('w:p', element('w:pPr', ...LOWEST.map(copyOf), ...section), element('w:r', ...end))
  }
  if (PICTURES.includes(node.nodeName)) return element('w:t')
  const copy = { ...node, childNodes: [] as XmlNode[], parentNode: undefined, nextSibling: undefined } as XmlNode
  for (const child of node.childNodes ?? []) xml.modify.appendChild(copy, bare(child))
  // A page break before a paragraph's words leaves an empty line on the page before, which would count as part of the paragraph's height.
  if (node.nodeName === 'w:p' && beginsWithPageEnd(node)) beginPage(copy)
  return copy
}
