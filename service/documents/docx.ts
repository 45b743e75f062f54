import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate'

/** Stands as a paragraph of its own where a new page begins. */
export const PAGE_BREAK = '\f'

const LARGEST = 64 * 1024 ** 2

/** The paragraphs of a .docx file, its tables' cells among them; nothing for any other file. */
export function readDocx(bytes: Uint8Array): string[] | undefined {
  try {
    const parts = unzipSync(bytes, { filter: part => part.name === 'word/document.xml' && part.originalSize < LARGEST })
    const xml = parts['word/document.xml']
    return xml && strFromU8(xml).match(/<w:p(?: [^>]*)?(?:\/>|>.*?<\/w:p>)/gs)?.map(paragraphText)
  } catch {
    return undefined
  }
}

function paragraphText(xml: string): string {
  const pieces = xml.matchAll(/<w:t(?: [^>]*)?>(.*?)<\/w:t>|<w:(tab|br)(?: ([^>]*?))?\/>/gs)
  return [...pieces].map(([, text, mark, kind]) => {
    if (mark === 'tab') return '\t'
    if (mark === 'br') return kind?.includes('"page"') ? PAGE_BREAK : '\n'
    return unescape(text)
  }).join('')
}

export function writeDocx(paragraphs: readonly string[]): Uint8Array {
  const body = paragraphs.map(text => `<w:p><w:r>${text.split(/([\t\n\f])/).map(run).join('')}</w:r></w:p>`).join('')
  return zipSync({
    '[Content_Types].xml': strToU8(contentTypes),
    '_rels/.rels': strToU8(relations),
    'word/document.xml': strToU8(`${HEAD}<w:document ${NAMES}><w:body>${body}<w:sectPr><w:pgSz w:w="11906" w:h="16838"/></w:sectPr></w:body></w:document>`),
  }, { level: 1 })
}

function run(piece: string): string {
  if (piece === '\t') return '<w:tab/>'
  if (piece === '\n') return '<w:br/>'
  if (piece === PAGE_BREAK) return '<w:br w:type="page"/>'
  return piece && `<w:t xml:space="preserve">${escape(piece)}</w:t>`
}

const HEAD = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'
const NAMES = 'xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"'

const contentTypes = `${HEAD}<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types">
<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>
<Override PartName="/word/document.xml" ContentType="application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml"/>
</Types>`

const relations = `${HEAD}<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">
<Relationship Id="document" Type="http://schemas.openxmlformats.org/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/>
</Relationships>`

const entities: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: '\'' }

function escape(text: string): string {
  // Control characters have no place in XML: a file with one does not open.
  return text.replace(/[\x00-\x1f\ufffe\uffff]/g, '').replace(/[&<>]/g, sign => `&#${sign.charCodeAt(0)};`)
}

function unescape(text: string): string {
  return text.replace(/&(?:#(\d+)|#x([\da-f]+)|(\w+));/gi, (whole, decimal, hex, name) =>
    name ? entities[name] ?? whole : String.fromCodePoint(decimal ? Number(decimal) : parseInt(hex, 16)))
}
