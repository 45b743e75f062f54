import { attribute, escape, startBefore, unescape, withAttribute } from '../word/xml'

/** A field of this kind keeps the text that it shows. */
export const INERT = ' ADDIN '

const FIELD = /(?=<w:fldChar |<w:fldSimple )/

/** A mark of a field: that of its beginning, of its text's beginning or of its end, or its instruction. */
export const MARK = /<w:fldChar [^>]*?w:fldCharType="(\w+)"[^>]*?(?:\/>|>[^]*?<\/w:fldChar>)|<w:instrText(?: [^>]*)?>([^<]*)<\/w:instrText>/g

/** What a run begins with. */
export const RUN = /<w:r(?: [^>]*)?>(?:<w:rPr\/>|<w:rPr>(?:(?!<\/w:rPr>)[^])*<\/w:rPr>)?/.source

/** A field's mark, together with the beginning of its run if that stands right before it, and with what follows if that is the run's end or another mark. */
const RUN_MARK = new RegExp(`(<\\w:r(?: [^>]*)?>|<w:rPr/>|</w:rPr>)?(?:${MARK.source})(?=(</\\w:r>|<w:fldChar |<w:instrText[ >])?)`, 'g')

/** A reference to a page whose shown text begins with a tab. */
const TAB_WITHIN = new RegExp([
  `(${RUN}<w:fldChar w:fldCharType="begin"[^>]*/></w:r>`,
  `${RUN}<w:instrText(?: [^>]*)?>\\s*PAGEREF [^<]*</w:instrText></w:r>`,
  `${RUN}<w:fldChar w:fldCharType="separate"[^>]*/></w:r>)(${RUN})<w:tab/>`,
].join(''), 'g')

/** Gives each mark of a field a run of its own, as office programs do: some of them wouldn't show a field's number otherwise. */
export function withOwnRuns(xml: string): string {
  if (Array.from(xml.matchAll(RUN_MARK)).every(([, before, _type, _instruction, behind]) => before && behind)) return xml
  return xml.replace(RUN_MARK, (mark: string, before: string | undefined, _type, _instruction, behind: string | undefined, at: number) => {
    if (before && behind) return mark
    const anew = `</w:r>${new RegExp(`^${RUN}`).exec(xml.slice(startBefore(xml, 'w:r', at)))?.[0]}`
    return `${before ? '' : anew}${mark}${behind ? '' : anew}`
  })
}

/** Changes the instructions of a text's fields, in whichever of the two forms they are written. */
export function withInstructions(xml: string, change: (instruction: string) => string): string {
  if (!/<w:(?:instrText|fldSimple)[ >]/.test(xml)) return xml
  const fields = xml.split(FIELD)
  const changed = fields.map(field => withInstruction(field, change))
  // Long texts take their time to copy, so an unchanged one isn't.
  return changed.every((field, index) => field === fields[index]) ? xml : changed.join('')
}

/**
 * Marks references to pages as outdated, since other parts may stand before this one now: programs renew them when they open the document. A tab that
 * LibreOffice has written into such a reference would be lost then, so the tab is put before the reference.
 */
export function withPagesOutdated(xml: string): string {
  if (!xml.includes('PAGEREF')) return xml
  return xml.replace(TAB_WITHIN, '$2<w:tab/></w:r>$1$2').split(FIELD)
    .map(field => field.includes('PAGEREF') ? field.replace(/^<w:fldChar w:fldCharType="begin"(?=\/?>)/, '$& w:dirty="true"') : field).join('')
}

function withInstruction(field: string, change: (instruction: string) => string): string {
  const tag = /^<w:fldSimple [^>]*>/.exec(field)?.[0]
  if (tag) return withAttribute(tag, 'w:instr', change(attribute(tag, 'w:instr'))) + field.slice(tag.length)
  // The instruction may be spread over several elements.
  const pieces = /(<w:instrText(?: [^>]*)?>)([^<]*)/g
  const whole = unescape(Array.from(field.matchAll(pieces), ([, , text]) => text).join(''))
  let left = change(whole)
  if (left === whole) return field
  return field.replace(pieces, (_whole, start: string) => {
    const text = escape(left)
    left = ''
    return start + text
  })
}
