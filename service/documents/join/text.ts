import type { WordParts } from '../word/read'
import { attribute, escape, withAttribute } from '../word/xml'

/** Fields that fetch or start something, whatever is written in them. */
const FETCHING = /^\s*(?:DDE|DDEAUTO|INCLUDE|INCLUDETEXT|INCLUDEPICTURE|LINK|IMPORT|DATABASE)\b/i

/** A style that is named behind other properties. Those that a paragraph or table had before a change name one, too. */
const STYLE_BEHIND = /<w:(p|tbl)Pr>(\s*(?:<(?!w:\1Style |w:\1PrChange |\/w:\1Pr>)[^<]*)+)(<w:\1Style [^>]*>)/g

/** A field of this kind keeps the text that it shows. */
const INERT = ' ADDIN '

/**
 * A part's XML as it can stand beside others: free of comments, of what is fetched from elsewhere, and of references to the part's own theme and data,
 * in whose place stand the values.
 */
export function plainText(parts: WordParts, path: string, fonts: ThemeFonts): string {
  const xml = tidy(parts.get(path)?.toString() ?? '')
    .replace(/<!--[^]*?-->/g, '')
    // Both forms of an empty element are allowed.
    .replace(/<([\w:]+)((?:\s[^<>]*)?)><\/\1>/g, '<$1$2/>')
    // Controls to be filled in leave what they hold.
    .replace(/<w:sdt(?:Pr|EndPr)>[^]*?<\/w:sdt(?:Pr|EndPr)>|<\/?w:sdt(?:Content|Pr|EndPr)?\/?>/g, '')
    .replace(/<w:(?:commentRangeStart|commentRangeEnd|commentReference|proofErr)(?: [^>]*)?\/>/g, '')
    .replace(/<o:OLEObject [^>]*Type="Link"[^>]*?(?:\/>|>[^]*?<\/o:OLEObject>)/g, '')
    .replace(/\s(?:w14:(?:paraId|textId)|w:theme(?:Color|Tint|Shade|Fill|FillTint|FillShade)|o:href|r:href)="[^"]*"/g, '')
    .replace(STYLE_BEHIND, '<w:$1Pr>$3$2')
    .replace(/<w:rFonts [^>]*>/g, tag => withFonts(tag, fonts))
    .replace(/<w:fldSimple [^>]*>/g, tag => FETCHING.test(attribute(tag, 'w:instr')) ? withAttribute(tag, 'w:instr', INERT) : tag)
  return xml.includes('<w:instrText') ? xml.split(/(?=<w:fldChar )/).map(inert).join('') : xml
}

/** Most programs write their tags in one line, with double quotes. */
function tidy(xml: string): string {
  if (!/<[^<>]*(?:[\t\r\n]|=\s*')/.test(xml)) return xml
  return xml.replace(/<[\w/][^<>]*>/g, tag => tag.replace(/\s+/g, ' ').replace(/ ?= ?'([^'"]*)'/g, '="$1"'))
}

/** An instruction may be spread over several elements. */
function inert(field: string): string {
  const instruction = /(<w:instrText(?: [^>]*)?>)([^<]*)/g
  if (!FETCHING.test(Array.from(field.matchAll(instruction), ([, , text]) => text).join(''))) return field
  return field.replace(instruction, `$1${INERT}`)
}

export type ThemeFonts = Record<string, string>

/** The fonts that stand behind names such as "minorEastAsia". */
export function themeFonts(parts: WordParts, path: string | undefined): ThemeFonts {
  const xml = path && parts.get(path)?.toString()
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
    // It may be there and say nothing.
    return bare.replace(new RegExp(`\\sw:${script}="[^"]*"`), '').replace('<w:rFonts', tag => `${tag} w:${script}="${escape(font)}"`)
  }, tag)
}
