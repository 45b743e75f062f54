import type { WordParts } from '../word/read'
import { attribute } from '../word/xml'
import { withInstructions } from './fields'

const LOOK = '(?:(?!</w:rPr>)[^])*'

/** The beginning or end of a bookmark, or a run that its own look hides, up to the run's end or to the paragraphs of a text box in it. */
const PIECE = new RegExp('<w:bookmark(?:Start|End) [^>]*>'
  + `|(<w:r(?: [^>]*)?>\\s*<w:rPr>${LOOK}?<w:vanish(?:/| w:val="(?:1|true|on)")${LOOK}</w:rPr>)((?:(?!</?w:[rp][ >])[^])*)`, 'g')

const WORDS = /<w:t(?: [^>]*)?>[^<]*<\/w:t>|<w:(?:t|tab|br)\/>/g

/**
 * Removes hidden words, which the bid's table of contents would show. Those that fields repeat elsewhere stay, hidden as they are, and so does the hidden
 * end of a paragraph, by which a heading and its text share a line.
 */
export function withoutHiddenWords(xml: string, parts: WordParts): string {
  if (!xml.includes('<w:vanish')) return xml
  let fields: string | undefined
  const repeated = new Set<string>()
  return xml.replace(PIECE, (piece: string, look?: string, content = '') => {
    if (look) return repeated.size ? piece : look + content.replace(WORDS, '')
    const [id, name] = [attribute(piece, 'w:id'), attribute(piece, 'w:name')]
    // Bookmarks whose names begin with "_" are made by programs, to lead to headings.
    if (name && !name.startsWith('_') && (fields ??= instructionsIn(parts)).includes(name)) repeated.add(id)
    else repeated.delete(id)
    return piece
  })
}

/** The instructions of the fields in all texts: a header may repeat what stands in the main text. */
function instructionsIn(parts: WordParts): string {
  let instructions = ''
  for (const [path, text] of parts) if (path.endsWith('.xml')) withInstructions(text.toString(), (instruction) => {
    instructions += `${instruction}\n`
    return instruction
  })
  return instructions
}
