import { mainPath, type WordParts } from './read'
import { unescape } from './xml'

/** The paragraphs of the text itself, or of a header or footer, those in tables and text boxes among them. */
export function textOf(parts: WordParts, path = mainPath(parts)): string[] {
  const xml = parts.get(path)?.toString() ?? ''
  return xml.split('</w:p>').slice(0, -1).map(paragraph =>
    [...paragraph.matchAll(/<w:t(?: [^>]*)?>([^<]*)|<w:(tab|br)\/>/g)].map(([, run, mark]) => mark ? { tab: '\t', br: '\n' }[mark] : unescape(run)).join(''))
}
