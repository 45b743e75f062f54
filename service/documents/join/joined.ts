/*
 * Collects the pieces of the joined Word file and packs them at the end. Other modules fill its
 * maps, sets and arrays directly, while add writes a part and links it to the main document, and
 * file writes that document, the package relation and the content types. A part is written with
 * the namespaces known at that moment, so prefixes have to be gathered before the parts that use
 * them are added.
 */
import type { WordParts } from '../word/read'
import { RELATION, setRelations, type Relation } from '../word/relations'
import { writeWord } from '../word/write'
import { escape, HEAD } from '../word/xml'
import { JoinedNumbering } from './numbering'
import { JoinedStyles } from './styles'

const WORD = 'application/vnd.openxmlformats-officedocument.wordprocessingml.'

export type Note = 'footnote' | 'endnote'

/** The Word file that several documents are joined into. */
export class Joined {
  readonly parts: WordParts = new Map()
  /**
   * Content types by path. Paths have no leading slash here; file puts it in front.
   */
  readonly types = new Map<string, string>()
  readonly relations: Record<'document' | Note, Relation[]> = { document: [], footnote: [], endnote: [] }
  readonly notes: Record<Note, string[]> = { footnote: [], endnote: [] }
  readonly styles = new JoinedStyles()
  readonly numbering = new JoinedNumbering()
  readonly bookmarks = new Set<string>()
  /** The bookmarks that other parts may lead to, by the names that they have in their own part. */
  readonly places = new Set<string>()
  readonly namespaces = new Map([
    ['w', 'http://schemas.openxmlformats.org/wordprocessingml/2006/main'],
    ['r', 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'],
    ['mc', 'http://schemas.openxmlformats.org/markup-compatibility/2006'],
  ])

  /**
   * Prefixes for mc:Ignorable. Each also needs its entry in namespaces, because an undeclared
   * prefix there makes a part invalid.
   */
  readonly ignorable = new Set<string>()

  private lastId = 0

  nextId(): string {
    // Counts up before use, so the first id is 1 and none is given twice within one joined file.
    this.lastId += 1
    return String(this.lastId)
  }

  /** Adds one of the files within the Word file, which the text refers to by `id`. */
  add(id: string, kind: string, element: string, content: string, relations: readonly Relation[] = []): void {
    this.write(`word/${id}.xml`, kind, element, content, relations)
    // The target is relative to the main document's folder: the id "styles" is stored as
    // word/styles.xml but linked as styles.xml.
    this.relations.document.push({ id, type: RELATION + kind, target: `${id}.xml`, external: false })
  }

  /** The finished Word file with this text. */
  file(body: string): Buffer {
    // Writes out the document's relations as they stand, so whatever is pushed later is lost. It
    // also registers the main document's type, which the list below needs.
    this.write('word/document.xml', 'document.main', 'document', `<w:body>${body}</w:body>`, this.relations.document)
    setRelations(this.parts, '', [{ id: 'document', type: `${RELATION}officeDocument`, target: 'word/document.xml', external: false }])
    const types = Array.from(this.types, ([path, type]) => `<Override PartName="/${escape(path)}" ContentType="${escape(type)}"/>`)
    this.parts.set('[Content_Types].xml', Buffer.from(`${HEAD}<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types">`
      + `<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>${types.join('')}</Types>`))
    return writeWord(this.parts)
  }

  private write(path: string, kind: string, element: string, content: string, relations: readonly Relation[]): void {
    const namespaces = Array.from(this.namespaces, ([prefix, address]) => ` xmlns:${prefix}="${address}"`).join('')
    const ignorable = this.ignorable.size ? ` mc:Ignorable="${[...this.ignorable].join(' ')}"` : ''
    this.parts.set(path, Buffer.from(`${HEAD}<w:${element}${namespaces}${ignorable}>${content}</w:${element}>`))
    this.types.set(path, `${WORD}${kind}+xml`)
    setRelations(this.parts, path, relations)
  }
}
