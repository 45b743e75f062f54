import { LoopPlugin, officeMarkup, xml, type ScopeData, type Tag, type TemplateContext, type TextNodeTag, type XmlNode } from 'easy-template-x'
import { difference, dropRightWhile, dropWhile, uniq } from 'lodash-es'
import { besideOf } from './beside'
import { withoutCodeLines } from './code-lines'
import { align, putSideBySide } from './columns'
import { copyOf, element, endSection, isBlank, isScan, nodesBefore, replace, sectionOf, sightsIn } from './nodes'
import { RECORD_NAMES, SINGLE_RECORD } from './offer'
import { markRecord, type Records } from './pages/records'
import { repeatedBy, rowsOf } from './place'

const { containingParagraphNode, containingTableCellNode, findParagraphPropertiesNode, isParagraphNode, isRunNode, isTableCellNode, isTableNode } = officeMarkup.query

/** Elements that have to end with a paragraph. */
const FRAMES = ['w:tc', 'w:txbxContent', 'w:hdr', 'w:ftr']

/** Repeats paragraphs, rows or a column for each record. Words within a paragraph are left to the library. */
export class Repetition extends LoopPlugin {
  constructor(private readonly records: Records) {
    super()
  }

  override async containerTagReplacements(tags: Tag[], data: ScopeData, context: TemplateContext) {
    const value: unknown = data.getScopeData()
    if (value === undefined) return
    const codes = [tags[0], tags.at(-1)!] as TextNodeTag[]
    const whole = repeatedBy(codes, tags.filter(({ name }) => isOfRecord(name, data)) as TextNodeTag[])
    if (!whole) {
      const paragraph = containingParagraphNode(codes[0].xmlTextNode)
      const [parent, look] = [paragraph.parentNode!, findParagraphPropertiesNode(paragraph)]
      await super.containerTagReplacements(tags, data, context)
      putBelowScans(parent, look)
      return endWithParagraph(parent)
    }

    const nodes = await this.withoutBeside(whole, codes, data, context)
    if (isTableCellNode(whole[0])) {
      align(whole)
      await this.fillOnce(difference(cellsWith(tags), nodes), data, context)
    }
    for (const code of codes) officeMarkup.modify.removeTag(code)
    if (!nodes.length) return
    const records = Array.isArray(value) ? value : value ? [value] : []
    const section = sharedSection(nodes, !records.length)
    if (section) xml.modify.remove(section)
    const ofRecord = await withoutCodeLines(nodes, whole, context)
    const filled: XmlNode[][] = []
    for (const index of records.keys()) {
      data.pathPush(index)
      filled.push(await this.filled(ofRecord, data, context))
      data.pathPop()
    }
    const repeated = filled.map((record, index) => filled.slice(index, index + 2).flat().some(isScan) ? withoutBlankEnds(record) : record)
    if (isTableCellNode(nodes[0])) return putSideBySide(nodes, repeated)
    const isPartOfForm = SINGLE_RECORD.test(codes[0].name)
    if (!containingTableCellNode(nodes[0])) for (const lines of repeated) markRecord(this.records, isPartOfForm ? lines.filter(isScan) : lines, !isPartOfForm)
    putBelow(nodes, repeated.flat(), section)
  }

  private async filled(nodes: readonly XmlNode[], data: ScopeData, context: TemplateContext): Promise<XmlNode[]> {
    const copies = element('copies', ...nodes.map(copyOf))
    await this.utilities.compiler.compile(copies, data, context)
    return [...copies.childNodes ?? []]
  }

  /** Leaves out the paragraph of the list's opening or closing placeholder if it isn't part of the list, and so isn't repeated. */
  private async withoutBeside(nodes: XmlNode[], codes: readonly TextNodeTag[], data: ScopeData, context: TemplateContext): Promise<XmlNode[]> {
    if (nodes.length === 1 || !isParagraphNode(nodes[0])) return nodes
    const list = data.pathPop()
    const beside = codes.flatMap((code, index) => besideOf(code.xmlTextNode, index === 0, name => isOfRecord(name, data)) ?? [])
    data.pathPush(list)
    await this.fillOnce(beside.flatMap(({ boxes }) => boxes), data, context)
    return nodes.filter(node => beside.every(({ paragraph }) => paragraph !== node))
  }

  /** Fills what stands between a list's placeholders without being part of the list: the library leaves all between them to this class. */
  private async fillOnce(nodes: readonly XmlNode[], data: ScopeData, context: TemplateContext): Promise<void> {
    const list = data.pathPop()
    for (const node of nodes) replace([node], await this.filled([node], data, context))
    data.pathPush(list)
  }
}

function cellsWith(tags: readonly Tag[]): XmlNode[] {
  return uniq(tags.flatMap(tag => containingTableCellNode((tag as TextNodeTag).xmlTextNode) ?? []))
}

/** Whether only a record can fill a placeholder. */
function isOfRecord(name: string, data: ScopeData): boolean {
  data.pathPush({ name } as Tag)
  const value: unknown = data.getScopeData()
  data.pathPop()
  return value === undefined && RECORD_NAMES.includes(name)
}

/** A section that ends within a list, but begins before it, ends once, however many records there are. Others are repeated with the list. */
function sharedSection(nodes: readonly XmlNode[], isEmpty: boolean): XmlNode | undefined {
  const section = nodes.map(sectionOf).find(Boolean)
  if (!section || !(isEmpty || section === sectionOf(nodes.at(-1)!))) return undefined
  const before = nodesBefore(nodes[0])
  return before.slice(before.findLastIndex(sectionOf) + 1).some(node => sightsIn(node).length) ? section : undefined
}

function putBelow(nodes: readonly XmlNode[], repeated: XmlNode[], section: XmlNode | undefined): void {
  const parent = nodes[0].parentNode!
  const last = repeated.at(-1) ?? nodesBefore(nodes[0]).at(-1)
  if (section && last && ['w:p', 'scan'].includes(last.nodeName)) endSection(last, section)
  else if (section) repeated.push(element('w:p', element('w:pPr', section)))
  // Tables that touch each other are shown as one.
  replace(nodes, repeated.flatMap((node, index) => node.nodeName === 'w:tbl' && repeated[index - 1]?.nodeName === 'w:tbl' ? [element('w:p'), node] : node))
  // Word calls a document damaged that has a table without rows.
  if (parent.nodeName === 'w:tbl' && !rowsOf(parent).length) replace([parent], [element('w:p')])
  endWithParagraph(parent)
}

/** Next to a scan that fills its page, blank lines would take another page: they become room below the scan. Between tables they are needed. */
function withoutBlankEnds(record: XmlNode[]): XmlNode[] {
  if (record.some(isTableNode)) return record
  const rest = dropRightWhile(dropWhile(record, isBlank), isBlank)
  const last = rest.at(-1)
  if (last && isScan(last) && rest.length < record.length) xml.modify.insertChild(last, element('w:spacing'), 1)
  return rest
}

function endWithParagraph(frame: XmlNode): void {
  const end = frame.childNodes!.findLast(({ nodeName }) => ['w:p', 'w:tbl', 'scan'].includes(nodeName))
  if (FRAMES.includes(frame.nodeName) && (!end || end.nodeName === 'w:tbl')) xml.modify.appendChild(frame, element('w:p'))
}

/** The library puts words that follow a list into the element before them, even into a scan's mark. Here they get a paragraph of their own behind it. */
function putBelowScans(parent: XmlNode, look: XmlNode | null): void {
  for (const scan of parent.childNodes!.filter(isScan)) {
    const words = scan.childNodes!.filter(isRunNode)
    for (const run of words) xml.modify.remove(run)
    if (words.flatMap(sightsIn).length) xml.modify.insertAfter(element('w:p', ...look ? [copyOf(look)] : [], ...words), scan)
  }
}
