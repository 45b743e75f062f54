import type { WordParts } from '../word/read'
import { attribute, escape } from '../word/xml'
import { accepted } from './changes'
import { withoutDescriptions } from './descriptions'
import { INERT, withInstructions } from './fields'
import { withoutHiddenWords } from './hidden'
import { withoutPageOffsets } from './page-offsets'

/** Fields that fetch data or start programs, or show what is only true of their own file, its user or its day. */
const FOREIGN = new RegExp(`^\\s*(?:${[
  'DDE|DDEAUTO|INCLUDE|INCLUDETEXT|INCLUDEPICTURE|LINK|IMPORT|DATABASE',
  'DOCPROPERTY|DOCVARIABLE|INFO|TITLE|SUBJECT|AUTHOR|KEYWORDS|COMMENTS|LASTSAVEDBY|CREATEDATE|SAVEDATE|PRINTDATE|EDITTIME|REVNUM|TEMPLATE',
  'DATE|TIME|FILENAME|USERNAME|USERINITIALS|USERADDRESS',
  'CITATION|BIBLIOGRAPHY',
].join('|')})\\b`, 'i')

/** A style that is named behind other properties. */
const STYLE_BEHIND = /<w:(p|tbl)Pr>(\s*(?:<(?!w:\1Style |\/w:\1Pr>)[^<]*)+)(<w:\1Style [^>]*>)/g

/** Which one of how many parts a text belongs to. */
export interface Place {
  number: number
  count: number
}

/**
 * A part's XML as it can stand beside others: free of comments, of what is fetched from elsewhere, and of references to the part's own theme and data,
 * in whose place stand the values.
 */
export function plainText(parts: WordParts, path: string, fonts: ThemeFonts, place: Place): string {
  const plain = tidy(parts.get(path)?.toString() ?? '')
    .replace(/<!--[^]*?-->/g, '')
    // An empty element may be written in two forms, of which only the shorter one is left.
    .replace(/<([\w:]+)((?:\s[^<>]*)?)><\/\1>/g, '<$1$2/>')
    // Of controls to be filled in, only what they hold is left.
    .replace(/<w:sdt(?:Pr|EndPr)>[^]*?<\/w:sdt(?:Pr|EndPr)>|<\/?w:sdt(?:Content|Pr|EndPr)?\/?>/g, '')
    // What is marked as hidden in browsers (`webHidden`), some programs hide on paper, too.
    .replace(/<w:(?:commentRangeStart|commentRangeEnd|commentReference|proofErr|webHidden|printerSettings)(?: [^>]*)?\/>/g, '')
  const xml = withoutDescriptions(withoutHiddenWords(accepted(plain), parts))
    .replace(/<o:OLEObject [^>]*Type="Link"[^>]*?(?:\/>|>[^]*?<\/o:OLEObject>)/g, '')
    .replace(/\s(?:w14:(?:paraId|textId)|w:theme(?:Color|Tint|Shade|Fill|FillTint|FillShade)|o:href|r:href)="[^"]*"/g, '')
    .replace(STYLE_BEHIND, '<w:$1Pr>$3$2')
    .replace(/<w:rFonts [^>]*>/g, tag => withFonts(tag, fonts))
  return withOwnFields(place.count > 1 ? withoutPageOffsets(xml) : xml, place)
}

const TAG = /(<\/?[\w:.-]+)((?:\s+[\w:.-]+\s*=\s*(?:"[^"]*"|'[^']*'))*)\s*(\/?)>/g
const ATTRIBUTE = /\s+([\w:.-]+)\s*=\s*(?:"([^"]*)"|'([^']*)')/g

/** Writes tags as most programs do: in one line, with double quotes, and no blank before the end. */
function tidy(xml: string): string {
  if (!/<[^<>]*(?:[\t\r\n]|=\s*'|\s\/?>)/.test(xml)) return xml
  return xml.replace(TAG, (_whole, start: string, attributes: string, slash: string) =>
    `${start}${attributes.replace(ATTRIBUTE, (_each, name: string, double?: string, single = '') => ` ${name}="${double ?? single.replaceAll('"', '&quot;')}"`)}${slash}>`)
}

/** A part's text, with those fields changed that would show something wrong among other parts. */
function withOwnFields(xml: string, { number, count }: Place): string {
  const counted = new Set<string>()
  return withInstructions(xml, (instruction) => {
    if (FOREIGN.test(instruction)) return INERT
    // The bid's pages are numbered from its first to its last, in the first part's number format.
    if (count > 1 && /^\s*SECTIONPAGES\b/i.test(instruction)) return instruction.replace(/SECTIONPAGES/i, 'NUMPAGES')
    if (number > 1 && /^\s*PAGE\b/i.test(instruction)) return instruction.replace(/\\\*\s*(?:roman|alphabetic)\b/i, '')
    const sequence = /^\s*SEQ\s+([^\s\\]+)/i.exec(instruction)?.[1]
    if (!sequence || counted.has(sequence)) return instruction
    // The captions of each part are counted from one.
    counted.add(sequence)
    return /\\[crs]/i.test(instruction) ? instruction : `${instruction.trimEnd()} \\r 1 `
  })
}

export type ThemeFonts = Record<string, string>

/** The fonts that stand behind names such as "minorEastAsia". */
export function themeFonts(parts: WordParts, path: string | undefined): ThemeFonts {
  const xml = tidy((path && parts.get(path)?.toString()) ?? '')
  if (!xml) return {}
  return Object.fromEntries(['major', 'minor'].flatMap((size) => {
    const fonts = new RegExp(`<a:${size}Font>([^]*?)</a:${size}Font>`).exec(xml)?.[1] ?? ''
    const face = (tag: string) => attribute(new RegExp(`<a:${tag}[^>]*>`).exec(fonts)?.[0] ?? '', 'typeface')
    const latin = face('latin')
    return [[`${size}HAnsi`, latin], [`${size}Ascii`, latin], [`${size}EastAsia`, face('ea') || face('font script="Hans"')], [`${size}Bidi`, face('cs')]]
  }))
}

function withFonts(tag: string, fonts: ThemeFonts): string {
  return ['ascii', 'hAnsi', 'eastAsia', 'cs'].reduce((changed, script) => {
    const theme = script === 'cs' ? 'w:cstheme' : `w:${script}Theme`
    const font = fonts[attribute(changed, theme)]
    const bare = changed.replace(new RegExp(`\\s${theme}="[^"]*"`), '')
    if (!font) return bare
    // The tag may name a font already, which had no effect beside that of the theme.
    return bare.replace(new RegExp(`\\sw:${script}="[^"]*"`), '').replace('<w:rFonts', tag => `${tag} w:${script}="${escape(font)}"`)
  }, tag)
}
