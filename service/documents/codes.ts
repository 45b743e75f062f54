import { BLANK, RECORD_NAMES, type Offer } from './fill/offer'
import { accepted } from './join/changes'
import type { WordParts } from './word/read'
import { escape, unescape } from './word/xml'

/**
 * `{{name}}`, and `{{#name}}` to `{{/name}}` around what is repeated. Chinese keyboards write wide braces, and Word makes the first letter of a sentence a
 * capital.
 */
const CODE = /[{｛]{2}\s*([#/]?)\s*([a-z]\w*)\s*(?:\[[^{}｛｝[\]]*\]\s*)?[}｝]{2}/gi
const BRACES = /[{｛]{2}/
const TEXT = /^word\/.*\.xml$/
const WORDS = /<w:t(?:\s[^>]*)?(?<!\/)>([^<]*)<\/w:t\s*>/g

interface Code {
  /** The placeholder, corrected to plain braces and the spelling in `offer` if its name is known. */
  text: string
  mark: string
  name: string
  start: number
  end: number
}

type Value = (code: Code) => string

/**
 * A template made ready to be filled: each placeholder in one piece, with plain braces and its name as `offer` writes it. Tracked changes are accepted, since
 * a corrected placeholder would otherwise have both its texts. Nothing without placeholders: long texts needn't be taken apart then.
 */
export function withPlainCodes(parts: WordParts, offer: Offer): WordParts | undefined {
  if (!tells(parts, BRACES)) return undefined
  const plain = replaced(withTexts(parts, accepted), offer, () => ({ text }) => text)
  return tells(plain, /\{\{/) ? plain : undefined
}

/**
 * A part as it goes into the finished bid when nobody has filled its template: each fact takes its placeholder's place, or a blank to be filled in by hand,
 * and the placeholders of lists are removed. All that was written or put beside them stays.
 */
export function withoutCodes(parts: WordParts, offer: Offer): WordParts {
  const { facts, lists } = offer
  return replaced(parts, offer, (codes) => {
    const repeated = repeatedOf(codes)
    return (code) => {
      const isList = code.mark || /scans$/i.test(code.name) || Object.hasOwn(lists, code.name)
      if (isList || repeated.has(code)) return ''
      return Object.hasOwn(facts, code.name) ? facts[code.name] : BLANK
    }
  })
}

function replaced(parts: WordParts, offer: Offer, valuesFor: (codes: Code[]) => Value): WordParts {
  const names = new Map(namesIn(offer).map(name => [name.toLowerCase(), name]))
  return withTexts(parts, (xml) => {
    if (!BRACES.test(wordsOf(xml))) return xml
    // Programs break a text into pieces wherever they like, but not across paragraphs.
    const paragraphs = xml.split(/(?=<w:p[\s>])|(?<=<\/w:p>)/)
    const codes = paragraphs.map(paragraph => codesOf(paragraph, names))
    const valueOf = valuesFor(codes.flat())
    return paragraphs.map((paragraph, index) => codes[index].length ? written(paragraph, codes[index], valueOf) : paragraph).join('')
  })
}

function tells(parts: WordParts, braces: RegExp): boolean {
  return Array.from(parts).some(([path, content]) => TEXT.test(path) && braces.test(wordsOf(content.toString())))
}

function withTexts(parts: WordParts, change: (xml: string) => string): WordParts {
  return new Map(Array.from(parts, ([path, content]) => [path, TEXT.test(path) ? Buffer.from(change(content.toString())) : content]))
}

function wordsOf(xml: string): string {
  return xml.replace(/<[^>]*>/g, '')
}

function namesIn({ facts, lists }: Offer): string[] {
  return [...Object.keys(facts), ...Object.keys(lists).flatMap(list => [list, `${list}WithScans`]), ...RECORD_NAMES]
}

function codesOf(paragraph: string, names: ReadonlyMap<string, string>): Code[] {
  const text = Array.from(paragraph.matchAll(WORDS), ([, words]) => unescape(words)).join('')
  return Array.from(text.matchAll(CODE), ({ 0: code, 1: mark, 2: name, index }) => {
    const known = names.get(name.toLowerCase())
    const plain = code.replaceAll('｛', '{').replaceAll('｝', '}').replace(name, known ?? name)
    return { text: known ? plain : code, mark, name: known ?? name, start: index, end: index + code.length }
  }).filter(({ text }) => !/[｛｝]/.test(text))
}

/** The placeholders between the beginning and the end of a repetition. */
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

function written(paragraph: string, codes: Code[], valueOf: Value): string {
  let to = 0
  return paragraph.replace(WORDS, (whole, words: string) => {
    const text = unescape(words)
    const from = to
    to += text.length
    const touched = codes.filter(({ start, end }) => start < to && end > from)
    if (!touched.length) return whole
    // The piece of text in which a placeholder begins gets its value.
    const left = touched.reduceRight((left, code) =>
      left.slice(0, Math.max(0, code.start - from)) + (code.start < from ? '' : valueOf(code)) + left.slice(code.end - from), text)
    return `<w:t xml:space="preserve">${escape(left)}</w:t>`
  })
}
