import {
  officeMarkup, TagPlacement, TemplateHandler, TextPlugin, xml,
  type ScopeData, type Tag, type TemplateContext, type TemplateData, type TextNodeTag, type XmlNode, type XmlTextNode,
} from 'easy-template-x'
import { refuse } from '../../engine/answers'
import { withPlainCodes } from '../codes'
import { mainPath, readWord } from '../word/read'
import { relationsOf, targetPath } from '../word/relations'
import { textOf } from '../word/text'
import { writeWord } from '../word/write'
import { GrowingRows } from './growing-rows'
import { copyOf, element, endSection, nodesBehind, sightsIn } from './nodes'
import { BLANK, cardsIn, type Offer } from './offer'
import { FitScans } from './pages/fit-scans'
import { endPageBelow } from './pages/page-end'
import { markRecord, type FilledRecord, type Records } from './pages/records'
import { placeScans } from './place-scans'
import { Repetition } from './repetition'
import type { Enclosures } from './scans'

/** How deep a file's elements may be nested; those of text boxes lie deepest. */
const DEEPEST = 200

/** A record where a template only names its list (`{{name}}`): a text, and the files that go with it. */
interface Line {
  text: string
  files: number[]
}

/**
 * Puts the offered records where the template names them. `{{name}}` gives a fact, or a list's lines with their scans; `{{#name}}…{{/name}}` repeats a
 * row, paragraphs or words for each record of a list, `{{#nameWithScans}}` for each that has scans. A name that nobody knows stays as it is.
 */
export async function fillTemplate(template: Buffer, name: string, offer: Offer, enclosures: Enclosures): Promise<Buffer> {
  const { facts, lists } = offer
  const records = Object.entries(lists).flatMap(([list, offered]) => {
    const all = offered.map(({ text, facts, files }) => {
      const kept = files.filter(fileId => enclosures.has(fileId))
      return { ...facts, text, files: kept, scans: [{ text: '', files: kept }] }
    })
    return [[list, all], [`${list}WithScans`, all.filter(({ files }) => files.length)]]
  })
  const parts = withPlainCodes(await readWord(template, name), offer)
  if (!parts) return template
  const main = mainPath(parts)
  const recordLines = new Map<XmlNode, FilledRecord>()
  const handler = new TemplateHandler({
    delimiters: { tagStart: '{{', tagEnd: '}}' },
    maxXmlDepth: DEEPEST,
    plugins: [new Words(enclosures, recordLines), new Repetition(recordLines)],
    extensions: { afterCompilation: [new GrowingRows(), new FitScans(parts, recordLines, enclosures, cardsIn(offer))] },
    scopeDataResolver: ({ strPath, data }) => valueAt(strPath, data) as string,
  })
  const refuseFaulty = (placeholder: string) => refuse(`模板「${name}」中的占位符有误，请修改后重试${placeholder && `：${placeholder.slice(0, 50)}`}`)
  const heads = relationsOf(parts, main).filter(({ type }) => /\/(?:header|footer)$/.test(type)).map(head => targetPath(main, head))
  const faulty = [main, ...heads].map(path => faultyPlaceholder(textOf(parts, path))).find(Boolean)
  if (faulty) refuseFaulty(faulty)
  const filled = await handler.process(writeWord(parts), { ...facts, ...Object.fromEntries(records) }).catch((error: Error) => {
    // All errors but those of the service itself are faults of the template.
    if (error instanceof TypeError) throw error
    const { tagRawText, openDelimiterText, closeDelimiterText } = error as { tagRawText?: string, openDelimiterText?: string, closeDelimiterText?: string }
    // If a repetition begins in a table and ends outside, only the error's message names the faulty placeholder. If that stands in a link, nothing names it.
    return refuseFaulty(tagRawText ?? openDelimiterText ?? closeDelimiterText ?? /\{\{.*?\}\}/.exec(error.message)?.[0] ?? '')
  })
  return placeScans(filled, enclosures)
}

/** A placeholder that is never closed, or was never opened. */
function faultyPlaceholder(paragraphs: string[]): string | undefined {
  const open: string[] = []
  for (const paragraph of paragraphs) {
    for (const { 0: placeholder, 1: mark, 2: name, index } of paragraph.matchAll(/\{\{(?:([#/]?)\s*([^{}[\]]*?)\s*(?:\[[^\]]*\])?\}\})?/g)) {
      if (name === undefined) return paragraph.slice(index)
      if (mark === '/' && open.pop() !== name) return placeholder
      if (mark === '#') open.push(name)
    }
  }
  return open.length ? `{{#${open[0]}}}` : undefined
}

/** The innermost record that has the name gives its value. A list counts only in the innermost one: seen from its own records, it could be repeated within itself without end. */
function valueAt(path: string[], data: TemplateData): unknown {
  const name = path.at(-1)!
  for (let depth = path.length - 1; depth >= 0; depth -= 1) {
    const value = own(path.slice(0, depth).reduce<unknown>(own, data), name)
    if (value !== undefined && (depth === path.length - 1 || !Array.isArray(value))) return value
  }
  return undefined
}

function own(record: unknown, name: string): unknown {
  return record instanceof Object && Object.hasOwn(record, name) ? (record as Record<string, unknown>)[name] : undefined
}

class Words extends TextPlugin {
  constructor(private readonly enclosures: Enclosures, private readonly records: Records) {
    super()
  }

  override simpleTagReplacements(tag: Tag, data: ScopeData, context?: TemplateContext) {
    const value: unknown = data.getScopeData()
    if (value === undefined) return
    if (!Array.isArray(value)) {
      if (tag.placement === TagPlacement.TextNode && String(value).includes('\n')) endRun(tag.xmlTextNode)
      return super.simpleTagReplacements(tag, data)
    }
    // Headers and footers have no room for scans.
    if (tag.placement === TagPlacement.TextNode) this.write(tag, value as Line[], context?.currentPart === context?.docx.mainDocument)
  }

  /** The first text takes the placeholder's place, all else follows in paragraphs of its own. */
  private write(tag: TextNodeTag, lines: Line[], withFiles: boolean) {
    const run = officeMarkup.query.containingRunNode(tag.xmlTextNode)
    const paragraph = officeMarkup.query.containingParagraphNode(tag.xmlTextNode)
    const properties = officeMarkup.query.findParagraphPropertiesNode(paragraph)

    const paragraphOf = (...content: XmlNode[]) => element('w:p',
      ...properties ? [element('w:pPr', ...(properties.childNodes ?? []).filter(child => !['w:sectPr', 'w:pPrChange'].includes(child.nodeName)).map(copyOf))] : [], ...content)
    const alike = (text: string) =>
      paragraphOf(element('w:r', ...(run.childNodes ?? []).filter(child => child.nodeName === 'w:rPr').map(copyOf), element('w:t', xml.create.textNode(text))))
    const ofRecords = lines.map(({ text, files }, index) => [
      ...index && text ? [alike(text)] : [],
      ...withFiles ? files.map(fileId => typeof this.enclosures.get(fileId) === 'string' ? alike(`（附件：${this.enclosures.get(fileId)}）`) : element('scan', xml.create.textNode(String(fileId)))) : [],
    ])
    ofRecords.forEach((own, index) => markRecord(this.records, index ? own : [paragraph, ...own], false))
    const below = ofRecords.flat()
    const next = below.length ? endPageBelow(below.at(-1)!, tag.xmlTextNode) : []
    if (next.length) below.push(paragraphOf(...next))
    const section = properties?.childNodes?.find(child => child.nodeName === 'w:sectPr')
    const last = below.at(-1)
    if (section && last) {
      xml.modify.remove(section)
      endSection(last, section)
    }
    for (const node of below.toReversed()) xml.modify.insertAfter(node, paragraph)

    tag.xmlTextNode.textContent = lines.length ? lines[0].text : BLANK
    if (!tag.xmlTextNode.textContent) officeMarkup.modify.removeTag(tag)
    // Office programs put marks of their own among a placeholder's pieces. Left in a paragraph that is empty now, they would part a heading from its scan.
    const left = sightsIn(paragraph).length ? [] : (paragraph.childNodes ?? []).filter(node => node !== properties && !/noteReference/.test(xml.parser.serializeNode(node)))
    for (const node of left) xml.modify.remove(node)
  }
}

/** The library puts a value's further lines at the end of the placeholder's run: what follows the placeholder there needs a run of its own. */
function endRun(code: XmlTextNode): void {
  const run = officeMarkup.query.containingRunNode(code)
  const behind = nodesBehind(officeMarkup.query.containingTextNode(code))
  if (!behind.length) return
  for (const node of behind) xml.modify.remove(node)
  xml.modify.insertAfter(element(run.nodeName, ...run.childNodes!.filter(officeMarkup.query.isRunPropertiesNode).map(copyOf), ...behind), run)
}
