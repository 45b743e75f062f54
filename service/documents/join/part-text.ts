import { posix } from 'node:path'
import { mainPath, type WordParts } from '../word/read'
import { relationsOf, setRelations, targetPath, type Relation } from '../word/relations'
import { attribute, withAttribute } from '../word/xml'
import { INERT, withInstructions, withOwnRuns, withPagesOutdated } from './fields'
import type { Joined, Note } from './joined'
import { partNumbering } from './numbering'
import { withFoundPlaces, withOwnContents } from './own-contents'
import { PartStyles, restyle } from './styles'
import { plainText, themeFonts, type Place, type ThemeFonts } from './text'

/** The kinds of files that come along with a Word file's text. Styles, lists and notes are joined, and all others are left out. */
const KEPT = /\/(?:header|footer|hyperlink|image|hdphoto|chart|chart(?:Ex|Style|ColorStyle|UserShapes)|diagram(?:Data|Layout|QuickStyle|Colors|Drawing)|oleObject|package)$/

/** The spreadsheet behind a chart, or an embedded one. */
const WORKBOOK = /\/(?:oleObject|package)$/

const isImage = ({ type }: Relation) => type.endsWith('/image')

/** Texts beside the main one that may have bookmarks. */
const NAMING = /\/(?:header|footer|footnotes|endnotes)$/

interface NoteSheet {
  /** By their ids. */
  notes: ReadonlyMap<string, string>
  relation: (id: string) => string | undefined
}

/** A document on its way into another: whatever its text refers to gets a place and a name of its own there. */
export class PartText {
  /** The part's text before it is joined. */
  readonly text: string
  readonly settings: string
  /** Whether even pages have headers of their own. */
  readonly evenPages: boolean
  /** What comes along beside the text: styles, lists, notes, headers and footers. */
  readonly sheets: string[] = []
  private readonly main: string
  private readonly fonts: ThemeFonts
  private readonly styles: PartStyles
  private readonly listOf: (numId: string) => string
  private readonly ids = new Map<string, string>()
  /** The names of the part's own bookmarks. */
  private readonly bookmarks: Set<string>
  private readonly noteSheets: Partial<Record<Note, NoteSheet>> = {}

  constructor(private readonly joined: Joined, private readonly parts: WordParts, private readonly place: Place) {
    this.main = mainPath(parts)
    this.fonts = themeFonts(parts, this.pathOf('theme'))
    this.listOf = partNumbering(joined.numbering, this.read(this.pathOf('numbering')), () => this.styles)
    this.styles = new PartStyles(joined.styles, this.read(this.pathOf('styles')), this.listOf)
    this.settings = this.read(this.pathOf('settings'))
    this.text = this.readBody()
    const others = relationsOf(parts, this.main).filter(({ type }) => NAMING.test(type)).map(relation => parts.get(targetPath(this.main, relation))?.toString() ?? '')
    this.bookmarks = new Set([this.text, ...others].flatMap(placesIn))
    // Other parts may not lead to headings that this part's own table of contents lists: a copy of this part that has lost such a bookmark would otherwise lead here.
    const listed = new Set(this.text.match(/(?<=PAGEREF\s+)_Toc\w+/g))
    for (const name of this.bookmarks) if (!listed.has(name)) joined.places.add(name)
    this.evenPages = /<w:evenAndOddHeaders(?:\/| w:val="(?:1|true|on)")/.test(this.settings)
  }

  private readBody(): string {
    const xml = this.read(this.main)
    const [root] = /<w:document [^>]*>/.exec(xml)!
    for (const [, prefix, address] of root.matchAll(/\sxmlns:(\w+)="([^"]*)"/g)) this.joined.namespaces.set(prefix, address)
    for (const prefix of attribute(root, 'mc:Ignorable').split(/\s+/)) if (prefix) this.joined.ignorable.add(prefix)
    const body = xml.indexOf('<w:body>')
    if (body < 0) return ''
    // A text may come in several bodies, which count as one.
    return xml.slice(body + '<w:body>'.length, xml.lastIndexOf('</w:body>')).replace(/<\/w:body>\s*<w:body>/g, '')
  }

  levelOf(paragraph: string): number {
    return this.styles.levelOf(paragraph)
  }

  /** The text as it stands in the joined document. */
  joinedText(written: string): string {
    if (!written) return ''
    const relation = this.joinedRelation(this.main, this.joined.relations.document)
    const text = withFoundPlaces(written, paragraph => this.levelOf(paragraph), name => this.joined.places.has(name))
    if (text !== written) for (const name of placesIn(text)) this.bookmarks.add(name)
    // The first part's table of contents may stay a field, since its pages keep their numbers.
    return this.renamed(this.place.number > 1 ? withOwnContents(text, style => this.styles.isLink(style)) : text, relation)
  }

  /** The path of a file that the Word file has once at most, such as its styles. */
  pathOf(kind: string): string | undefined {
    const relation = relationsOf(this.parts, this.main).find(({ type, external }) => !external && type.endsWith(`/${kind}`))
    return relation && targetPath(this.main, relation)
  }

  private read(path: string | undefined): string {
    const xml = path ? withOwnRuns(plainText(this.parts, path, this.fonts, this.place)) : ''
    if (path !== this.main) this.sheets.push(xml)
    return xml
  }

  private renamed(xml: string, relation: (id: string) => string | undefined): string {
    return withPagesOutdated(withInstructions(restyle(xml, this.styles), instruction => this.instructionOf(instruction)))
      .replace(/<w:numId [^>]*>/g, tag => withAttribute(tag, 'w:val', this.listOf(attribute(tag, 'w:val'))))
      .replace(/<w:(footnote|endnote)Reference [^>]*>/g, (tag, note: Note) => withAttribute(tag, 'w:id', this.noteOf(note, attribute(tag, 'w:id'))))
      .replace(/<w:bookmark(?:Start|End) [^>]*>/g, tag =>
        withAttribute(withAttribute(tag, 'w:id', this.idOf(attribute(tag, 'w:id'))), 'w:name', this.bookmarkOf(attribute(tag, 'w:name'))))
      .replace(/<w:hyperlink [^>]*>/g, tag => withAttribute(tag, 'w:anchor', this.bookmarkOf(attribute(tag, 'w:anchor'))))
      .replace(/<wp:docPr [^>]*>/g, tag => withAttribute(tag, 'id', this.joined.nextId()))
      .replace(/\s(r:\w+)="([^"]*)"/g, (_whole, name: string, id: string) => {
        const own = relation(id)
        return own ? ` ${name}="${own}"` : ''
      })
      // Charts come without their workbook.
      .replace(/<(cx?:externalData)(?: [^>]*)?(?:\/>|>[^]*?<\/\1>)/g, '')
  }

  /** Fields refer to bookmarks and styles by name, and parts may have the same names. A field whose bookmark is gone keeps its last text. */
  private instructionOf(instruction: string): string {
    const [reference, before, place] = /^(\s*(?:PAGE|NOTE)?REF\s+"?)([^\s"\\]+)/i.exec(instruction) ?? []
    if (reference) return this.bookmarks.has(place) || this.joined.places.has(place) ? before + this.bookmarkOf(place) + instruction.slice(reference.length) : INERT
    // Formulas refer to bookmarks by name alone, and another part may have another price under the same name.
    if (/^\s*=/.test(instruction)) return instruction.replace(/[\p{L}_][\p{L}\d_]*/gu, name => this.bookmarkOf(name))
    return instruction
      .replace(/(\\l\s+"?)([^\s"\\]+)/, (_whole, before: string, name: string) => before + this.bookmarkOf(name))
      .replace(/^(\s*STYLEREF\s+)(?:"([^"]+)"|([^"\\]*[^"\\\s]))/i, (whole, before: string, quoted?: string, bare = '') => {
        const name = this.styles.renamed(quoted ?? bare)
        return name ? `${before}"${name}"` : whole
      })
  }

  private idOf(id: string): string {
    const own = this.ids.get(id) ?? this.joined.nextId()
    this.ids.set(id, own)
    return own
  }

  /** A bookmark's name in the joined document. Programs cut names of more than 40 letters. What only another part has keeps its name. */
  private bookmarkOf(name: string): string {
    if (!this.bookmarks.has(name)) return name
    const known = this.ids.get(`#${name}`)
    if (known) return known
    const own = this.joined.bookmarks.has(name) ? `${name.slice(0, 36)}_${this.place.number}` : name
    this.joined.bookmarks.add(own)
    this.ids.set(`#${name}`, own)
    return own
  }

  private noteOf(kind: Note, id: string): string {
    const sheet = this.noteSheets[kind] ??= this.noteSheet(kind)
    const note = sheet.notes.get(id) ?? `<w:${kind} w:id="0"><w:p/></w:${kind}>`
    const notes = this.joined.notes[kind]
    notes.push(withAttribute(this.renamed(note, sheet.relation), 'w:id', String(notes.length + 1)))
    return String(notes.length)
  }

  private noteSheet(kind: Note): NoteSheet {
    const path = this.pathOf(`${kind}s`) ?? ''
    const notes = this.read(path).matchAll(new RegExp(`(<w:${kind} [^>]*>)[^]*?</w:${kind}>`, 'g'))
    return { notes: new Map(Array.from(notes, ([note, tag]) => [attribute(tag, 'w:id'), note])), relation: this.joinedRelation(path, this.joined.relations[kind]) }
  }

  /** Takes along what a text that is joined with others refers to. */
  private joinedRelation(path: string, joined: Relation[]): (id: string) => string | undefined {
    const own = new Map(this.taken(path).map(relation => [relation.id, { ...relation, id: `part${this.place.number}_${relation.id}` }]))
    joined.push(...own.values())
    for (const { type, target } of own.values()) if (type.endsWith('/diagramData')) this.nameDrawing(target.slice(1), own)
    return id => own.get(id)?.id
  }

  /** A diagram's data name the relation that leads to its drawing, which has a new id now. */
  private nameDrawing(path: string, relations: ReadonlyMap<string, Relation>): void {
    const data = this.joined.parts.get(path)!.toString()
    this.joined.parts.set(path, Buffer.from(data.replace(/<\w+:dataModelExt [^>]*>/, tag => withAttribute(tag, 'relId', relations.get(attribute(tag, 'relId'))?.id ?? ''))))
  }

  /** All that a text refers to and takes along, with the new paths. */
  private taken(path: string): Relation[] {
    const relations = relationsOf(this.parts, path)
    const text = relations.some(isImage) ? this.parts.get(path)!.toString() : ''
    const named = new Set(Array.from(text.matchAll(/\sr:\w+\s*=\s*["']([^"']*)/g), ([, id]) => id))
    return relations.flatMap((relation) => {
      // The editor keeps deleted pictures in its files.
      if (isImage(relation) && !named.has(relation.id)) return []
      if (relation.external) return relation.type.endsWith('/hyperlink') ? relation : []
      const target = targetPath(path, relation)
      return this.parts.has(target) && this.comesAlong(path, relation.type, target) ? { ...relation, target: `/${this.take(target)}` } : []
    })
  }

  private comesAlong(from: string, relation: string, target: string): boolean {
    // Pen strokes have the kind of relation that otherwise leads to data which no text shows.
    if (relation.endsWith('/customXml')) return this.typeOf(target) === 'application/inkml+xml'
    // A chart holds its figures itself, and its workbook may hold others that no reader is to see.
    return KEPT.test(relation) && !(WORKBOOK.test(relation) && /\bchart(?:ex)?\+xml$/.test(this.typeOf(from)))
  }

  /** Copies a file within the part's Word file into the joined one, and returns its path there. */
  take(path: string): string {
    const place = posix.join('word', `part${this.place.number}`, path.replace(/^word\//, ''))
    if (this.joined.parts.has(place)) return place
    this.joined.parts.set(place, this.parts.get(path)!)
    this.joined.types.set(place, this.typeOf(path))
    const relations = this.taken(path)
    if (relations.length) setRelations(this.joined.parts, place, relations)
    if (path.endsWith('.xml')) {
      const ids = new Set(relations.map(({ id }) => id))
      this.joined.parts.set(place, Buffer.from(this.renamed(this.read(path), id => ids.has(id) ? id : undefined)))
    }
    return place
  }

  private typeOf(path: string): string {
    const types = this.parts.get('[Content_Types].xml')?.toString() ?? ''
    const tags = types.match(/<(?:Override|Default)\s[^>]*>/g) ?? []
    const tag = tags.find(each => attribute(each, 'PartName') === `/${path}`)
      ?? tags.find(each => attribute(each, 'Extension').toLowerCase() === posix.extname(path).slice(1).toLowerCase())
    return attribute(tag ?? '', 'ContentType') || 'application/octet-stream'
  }
}

/** The names of the bookmarks in a text. */
export function placesIn(xml: string): string[] {
  return xml.match(/<w:bookmarkStart\s[^>]*>/g)?.map(tag => attribute(tag, 'w:name')) ?? []
}
