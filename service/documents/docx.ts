/*
 * Builds a small Word file from plain texts, one paragraph for each. The parts are made as XML,
 * linked by a relation and handed to `writeWord`.
 */
import type { WordParts } from './word/read'
import { RELATION, setRelations } from './word/relations'
import { writeWord } from './word/write'
import { escape, HEAD } from './word/xml'

const NAMES = 'xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"'

const types = `${HEAD}<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types">
<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>
<Override PartName="/word/document.xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/>
</Types>`

export function writeDocx(paragraphs: readonly string[]): Buffer {
  // Without `escape`, a "<" or "&" would break the XML; without `preserve`, Word would drop blanks
  // at either end.
  const body = paragraphs.map(text => `<w:p><w:r><w:t xml:space="preserve">${escape(text)}</w:t></w:r></w:p>`).join('')
  const parts: WordParts = new Map([
    ['[Content_Types].xml', Buffer.from(types)],
    ['word/document.xml', Buffer.from(`${HEAD}<w:document ${NAMES}><w:body>${body}<w:sectPr><w:pgSz w:w="11906" w:h="16838"/></w:sectPr></w:body></w:document>`)],
  ])
  // Word finds the main document by this relation of the package, not by its path.
  setRelations(parts, '', [{ id: 'document', type: `${RELATION}officeDocument`, target: 'word/document.xml', external: false }])
  return writeWord(parts)
}
