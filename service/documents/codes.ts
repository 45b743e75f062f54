import { BLANK, type Offer } from './fill/offer'
import type { WordParts } from './word/read'
import { escape, unescape } from './word/xml'

/** `{{name}}`, and `{{#name}}` to `{{/name}}` around what is repeated. */
const CODE = /\{\{\s*([#/]?)\s*([a-z]\w*)\s*(?:\[[^{}[\]]*\]\s*)?\}\}/gi
const WORDS = /<w:t(?:\s[^>]*)?(?<!\/)>([^<]*)<\/w:t\s*>/g

interface Code {
  mark: string
  name: string
  start: number
  end: number
}

/**
 * A part as it goes into the finished bid when nobody has filled its template: each fact takes its code's place, or a blank to be filled in by hand, and
 * what names lists goes. All that was written or put beside the codes stays.
 */
export function withoutCodes(parts: WordParts, offer: Offer): WordParts {
  return new Map(Array.from(parts, ([path, content]) => {
    const xml = /^word\/.*\.xml$/.test(path) && content.includes('{') ? content.toString() : ''
    return [path, xml.replace(/<[^>]*>/g, '').includes('{{') ? Buffer.from(replaced(xml, offer)) : content]
  }))
}

function replaced(xml: string, { facts, lists }: Offer): string {
  // Programs break a text into pieces wherever they like, but not across paragraphs.
  const paragraphs = xml.split(/(?=<w:p[\s>])|(?<=<\/w:p>)/)
  const codes = paragraphs.map(codesOf)
  const repeated = repeatedOf(codes.flat())
  const valueOf = (code: Code) => {
    const isList = code.mark || /scans$/i.test(code.name) || Object.hasOwn(lists, code.name)
    if (isList || repeated.has(code)) return ''
    return Object.hasOwn(facts, code.name) ? facts[code.name] : BLANK
  }
  return paragraphs.map((paragraph, index) => codes[index].length ? written(paragraph, codes[index], valueOf) : paragraph).join('')
}

function codesOf(paragraph: string): Code[] {
  const text = Array.from(paragraph.matchAll(WORDS), ([, words]) => unescape(words)).join('')
  return Array.from(text.matchAll(CODE), ({ 0: { length }, 1: mark, 2: name, index }) => ({ mark, name, start: index, end: index + length }))
}

/** Those between the beginning and the end of a repetition. */
function repeatedOf(codes: Code[]): Set<Code> {
  const repeated = new Set<Code>()
  const open: number[] = []
  codes.forEach(({ mark, name }, index) => {
    if (mark === '#') open.push(index)
    const begun = mark === '/' ? open.findLastIndex(each => codes[each].name === name) : -1
    if (begun < 0) return
    for (const code of codes.slice(open[begun], index)) repeated.add(code)
    open.length = begun
  })
  return repeated
}

function written(paragraph: string, codes: Code[], valueOf: (code: Code) => string): string {
  let to = 0
  return paragraph.replace(WORDS, (whole, words: string) => {
    const text = unescape(words)
    const from = to
    to += text.length
    const touched = codes.filter(({ start, end }) => start < to && end > from)
    if (!touched.length) return whole
    // The value stands where its code began.
    const left = touched.reduceRight((left, code) =>
      left.slice(0, Math.max(0, code.start - from)) + (code.start < from ? '' : valueOf(code)) + left.slice(code.end - from), text)
    return `<w:t xml:space="preserve">${escape(left)}</w:t>`
  })
}
