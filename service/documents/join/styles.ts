import { attribute, escape } from '../word/xml'
import { listPlace, type ListPlace } from './numbering'

type Kind = 'paragraph' | 'character' | 'table' | 'numbering'

/** How text looks where no style says otherwise. */
interface Defaults {
  paragraph: string
  text: string
}

/** What programs take where a file has no defaults. */
const plain: Defaults = {
  paragraph: '<w:spacing w:before="0" w:after="0" w:line="240" w:lineRule="auto"/><w:ind w:left="0" w:right="0" w:firstLine="0"/><w:jc w:val="left"/>',
  text: '<w:rFonts w:ascii="Times New Roman" w:hAnsi="Times New Roman" w:eastAsia="宋体" w:cs="Times New Roman"/><w:kern w:val="0"/><w:sz w:val="20"/><w:szCs w:val="20"/>',
}

const cells = '<w:tblPr><w:tblInd w:w="0" w:type="dxa"/><w:tblCellMar><w:left w:w="108" w:type="dxa"/><w:right w:w="108" w:type="dxa"/></w:tblCellMar></w:tblPr>'
const usual: [Kind, id: string, name: string, look: string][] = [
  ['paragraph', 'Normal', 'Normal', ''], ['character', 'DefaultParagraphFont', 'Default Paragraph Font', ''],
  ['table', 'TableNormal', 'Normal Table', cells], ['numbering', 'NoList', 'No List', ''],
]

/** The level in a table of contents that a paragraph's or style's look names. */
export function outlineLevel(look: string): number | undefined {
  const level = /<w:outlineLvl w:val="(\d)"/.exec(look)?.[1]
  return level === undefined ? undefined : Number(level) + 1
}

/** The level in a table of contents that a style gives its paragraphs. Nothing if only the style that it is based on tells it. */
function headingLevel(name: string, look: string): number | undefined {
  return Number(/^heading (\d)$/i.exec(name)?.[1]) || outlineLevel(look)
}

/** The styles of a joined document: those in use, once each. What two parts define alike stays one. */
export class JoinedStyles {
  private readonly styles = usual.map(([kind, id, name, look]) => `<w:style w:type="${kind}" w:default="1" w:styleId="${id}"><w:name w:val="${name}"/>${look}</w:style>`)
  private readonly known = new Map<string, string>()
  private readonly taken = new Set(usual.flatMap(([, id, name]) => [id, name.toLowerCase()]))
  /** By a style's id, its name as programs show it. */
  readonly names = new Map<string, string>()
  /** By a style's id, how deep its paragraphs stand in a table of contents. */
  readonly levels = new Map<string, number>()
  /** By a style's id, the list that numbers its paragraphs. */
  readonly lists = new Map<string, ListPlace>()

  /** The defaults of the first part. */
  defaults?: Defaults

  add(kind: Kind, id: string, name: string, basedOn: string | undefined, look: string, isAlone = false): string {
    const key = [kind, name, basedOn, look].join('\n')
    const known = this.known.get(key)
    if (known && !isAlone) return known
    let number = 1
    const numbered = (text: string, space = '') => number === 1 ? text : `${text}${space}${number}`
    while (this.taken.has(numbered(id)) || this.taken.has(numbered(name, ' ').toLowerCase())) number += 1
    const own = numbered(id)
    if (!isAlone) this.known.set(key, own)
    this.taken.add(own).add(numbered(name, ' ').toLowerCase())
    this.names.set(own, numbered(name, ' '))
    const level = headingLevel(name, look) ?? this.levels.get(basedOn ?? '')
    if (level) this.levels.set(own, level)
    this.lists.set(own, listPlace(look, this.lists.get(basedOn ?? '')))
    this.styles.push(`<w:style w:type="${kind}" w:styleId="${escape(own)}"><w:name w:val="${escape(numbered(name, ' '))}"/>`
      + `${basedOn ? `<w:basedOn w:val="${escape(basedOn)}"/>` : ''}${look}</w:style>`)
    return own
  }

  get xml(): string {
    const { text, paragraph } = this.defaults ?? plain
    return `<w:docDefaults><w:rPrDefault><w:rPr>${text}</w:rPr></w:rPrDefault><w:pPrDefault><w:pPr>${paragraph}</w:pPr></w:pPrDefault></w:docDefaults>${this.styles.join('')}`
  }
}

function defaultsOf(xml: string): Defaults {
  return {
    paragraph: /<w:pPrDefault>\s*<w:pPr>([^]*?)<\/w:pPr>/.exec(xml)?.[1] ?? '',
    text: /<w:rPrDefault>\s*<w:rPr>([^]*?)<\/w:rPr>/.exec(xml)?.[1] ?? '',
  }
}

/** The names that a part's styles have in the joined document. */
export class PartStyles {
  private readonly sheet = new Map<string, string>()
  private readonly usual = new Map<string, string>()
  private readonly names = new Map<string, string | undefined>()
  private readonly levels = new Map<string, number | undefined>()
  /** Styles whose text a header repeats. They are shared with no other part, or the header would also repeat text of that part. */
  private readonly repeated = new Set<string>()
  private readonly defaults: Defaults
  private readonly differs: boolean

  constructor(private readonly joined: JoinedStyles, xml: string, private readonly listOf: (numId: string) => string) {
    for (const [style, tag] of xml.matchAll(/(<w:style [^>]*>)[^]*?<\/w:style>/g)) {
      this.sheet.set(attribute(tag, 'w:styleId'), style)
      if (/w:default="(1|true|on)"/.test(tag)) this.usual.set(attribute(tag, 'w:type'), attribute(tag, 'w:styleId'))
    }
    this.defaults = defaultsOf(xml)
    joined.defaults ??= this.defaults
    this.differs = JSON.stringify(this.defaults) !== JSON.stringify(joined.defaults)
  }

  /**
   * A style's id in the joined document; nothing where a text needs to name none. In tables, the table's style still goes before the part's own defaults, so
   * paragraphs there have other styles than elsewhere.
   */
  nameOf(kind: Kind, id = this.usual.get(kind) ?? '', inTable = false): string | undefined {
    const key = `${kind}/${inTable && this.differs}/${id}`
    if (!this.names.has(key)) {
      this.names.set(key, undefined)
      this.names.set(key, this.add(kind, id, inTable))
    }
    return this.names.get(key)
  }

  /** The name of a paragraph style that is in use already. */
  usedName(id: string): string | undefined {
    return this.names.get(`paragraph/false/${id}`)
  }

  /** How deep a paragraph stands in a table of contents, by itself or by its style. */
  levelOf(paragraph: string): number {
    const style = attribute(/<w:pStyle [^>]*>/.exec(paragraph)?.[0] ?? '', 'w:val') || this.usual.get('paragraph')
    return outlineLevel(paragraph) ?? this.styleLevel(style ?? '') ?? 10
  }

  private styleLevel(id: string): number | undefined {
    const style = this.sheet.get(id)
    if (style && !this.levels.has(id)) {
      // Two styles may each be based on the other.
      this.levels.set(id, undefined)
      this.levels.set(id, headingLevel(told(style, 'name'), style) ?? this.styleLevel(told(style, 'basedOn')))
    }
    return this.levels.get(id)
  }

  /** Whether a character style is one that office programs give to links. */
  isLink(id: string): boolean {
    return /^(?:(?:Followed)?Hyperlink|Index Link)$/i.test(told(this.sheet.get(id) ?? '', 'name'))
  }

  /** The new name of a style, if it has got another one. Fields name it as the file does, as Chinese programs do, or by a heading's level alone. */
  renamed(given: string): string | undefined {
    const wanted = given.toLowerCase().split(',').map(name => name.trim())
    wanted.push(...wanted.map(name => name.replace(/^(?:标题 ?)?(?=[1-9]$)/, 'heading ').replace(/^标题$/, 'title')))
    for (const [id, style] of this.sheet) {
      const names = Array.from(style.matchAll(/<w:(?:name|aliases) [^>]*>/g), ([tag]) => attribute(tag, 'w:val').toLowerCase()).join().split(',')
      if (!names.some(name => wanted.includes(name))) continue
      this.repeated.add(id)
      const own = this.joined.names.get(this.nameOf(/^[^>]* w:type="character"/.test(style) ? 'character' : 'paragraph', id) ?? '')
      return own?.toLowerCase() === names[0] ? undefined : own
    }
    return undefined
  }

  private add(kind: Kind, id: string, inTable: boolean): string | undefined {
    const style = this.sheet.get(id)
    if (!style) return this.base(kind, inTable)
    const name = told(style, 'name') || id
    const parent = told(style, 'basedOn')
    const basedOn = this.sheet.has(parent) ? this.nameOf(kind, parent, inTable) : this.base(kind, inTable)
    const look = style.slice(style.indexOf('>') + 1, style.lastIndexOf('<'))
      .replace(/<w:(?:name|aliases|basedOn|next|link|rsid|autoRedefine) [^>]*>/g, '')
      .replace(/<w:numId w:val="(\d+)"/g, (_tag, numId: string) => `<w:numId w:val="${this.listOf(numId)}"`)
    return id === this.usual.get(kind) && !/<w:(?:p|r|tbl)Pr>/.test(look) ? basedOn : this.joined.add(kind, id, name, basedOn, look, this.repeated.has(id))
  }

  /** The style behind those that are based on none: it has the part's own defaults, where the joined document has others. */
  private base(kind: Kind, inTable: boolean): string | undefined {
    if (!this.differs || kind === 'character' || kind === 'numbering') return undefined
    const look = ({ paragraph, text }: Defaults) => `${inTable ? '' : `<w:pPr>${paragraph}</w:pPr>`}${kind === 'table' ? '' : `<w:rPr>${text}</w:rPr>`}`
    const name = kind === 'table' ? 'Part Table' : inTable ? 'Part Cell' : 'Part Text'
    const id = name.replace(' ', '')
    return this.joined.add(kind, id, name, this.joined.add(kind, `Plain${id}`, `Plain ${name}`, undefined, look(plain)), look(this.defaults))
  }
}

function told(style: string, tag: string): string {
  return attribute(new RegExp(`<w:${tag} [^>]*>`).exec(style)?.[0] ?? '', 'w:val')
}

/** Where a table begins or ends, and where its properties or a paragraph begin, with what names their styles. */
const STYLED = new RegExp([
  '<(?<end>/?)w:tbl>',
  '<w:tblPr>\\s*(?<tableStyle><w:tblStyle [^>]*>)?',
  '(?<paragraph><w:p(?: [^<>]*?)?)(?<empty>/?)>(?:\\s*<w:pPr(?<bare>/?)>\\s*(?<ownStyle><w:pStyle [^>]*>)?)?',
].join('|'), 'g')

/** Gives every paragraph and table its style's new name. */
export function restyle(xml: string, styles: PartStyles): string {
  const style = (tag: string, name: string | undefined) => name ? `<w:${tag} w:val="${escape(name)}"/>` : ''
  const given = (tag: string | undefined) => tag && attribute(tag, 'w:val')
  let tables = 0
  return xml
    .replace(STYLED, (whole: string, ...found: unknown[]) => {
      const { end, tableStyle, paragraph, empty, bare, ownStyle } = found.at(-1) as Record<string, string | undefined>
      if (end !== undefined) {
        tables += end ? -1 : 1
        return whole
      }
      if (!paragraph) return `<w:tblPr>${style('tblStyle', styles.nameOf('table', given(tableStyle)))}`
      const named = style('pStyle', styles.nameOf('paragraph', given(ownStyle), tables > 0))
      if (bare === undefined && !named) return whole
      const isClosed = bare === undefined || bare
      return `${paragraph}><w:pPr>${named}${isClosed ? '</w:pPr>' : ''}${empty ? '</w:p>' : ''}`
    })
    .replace(/<w:rStyle [^>]*>/g, tag => style('rStyle', styles.nameOf('character', given(tag))))
}
