import { attribute } from '../word/xml'
import type { PartStyles } from './styles'

/** A list's number, and how deep a paragraph stands in it. */
export interface ListPlace {
  list: string
  level: string
}

/** The list that a paragraph's or style's look names, or else the one `inherited` from the style behind it. */
export function listPlace(look: string, inherited?: ListPlace): ListPlace {
  const told = (tag: string) => attribute(new RegExp(`<w:${tag} [^>]*>`).exec(look)?.[0] ?? '', 'w:val')
  return { list: told('numId') || (inherited?.list ?? ''), level: told('ilvl') || (inherited?.level ?? '0') }
}

/** The lists of a joined document. Those of each part begin anew, as they did before. */
export class JoinedNumbering {
  private readonly kinds: (() => string)[] = []
  private readonly lists: string[] = []

  addKind(xml: (id: number) => string): number {
    const id = this.kinds.length + 1
    this.kinds.push(() => xml(id))
    return id
  }

  addList(xml: (id: number) => string): string {
    const id = this.lists.length + 1
    this.lists.push(xml(id))
    return String(id)
  }

  /** What stands between a paragraph's number and its text. Nothing where it has no number. */
  behindNumber({ list, level }: ListPlace): string | undefined {
    const own = this.lists[Number(list) - 1] ?? ''
    const kind = this.kinds[Number(attribute(/<w:abstractNumId [^>]*>/.exec(own)?.[0] ?? '', 'w:val')) - 1]?.() ?? ''
    const described = new RegExp(`<w:lvl [^>]*w:ilvl="${level}"[^>]*>[^]*?</w:lvl>`)
    const look = described.exec(own)?.[0] ?? described.exec(kind)?.[0] ?? ''
    const [text, after] = ['lvlText', 'suff'].map(tag => attribute(new RegExp(`<w:${tag} [^>]*>`).exec(look)?.[0] ?? '', 'w:val'))
    if (!text.includes('%') || look.includes('<w:numFmt w:val="none"')) return undefined
    // Fields that repeat a number leave out a full stop at its end.
    return (text.endsWith('.') ? '.' : '') + (after === 'nothing' || text.endsWith(' ') ? '' : ' ')
  }

  /** To be asked last, when the styles that lists refer to are known. */
  get xml(): string {
    return this.kinds.map(kind => kind()).join('') + this.lists.join('')
  }
}

/** A function that gives a part's lists their numbers in the joined document. */
export function partNumbering(joined: JoinedNumbering, xml: string, styles: () => PartStyles): (numId: string) => string {
  const kinds = new Map(Array.from(xml.matchAll(/(<w:abstractNum [^>]*>)[^]*?<\/w:abstractNum>/g), ([kind, tag]) => [attribute(tag, 'w:abstractNumId'), kind]))
  const lists = new Map(Array.from(xml.matchAll(/(<w:num [^>]*>)[^]*?<\/w:num>/g), ([list, tag]) => [attribute(tag, 'w:numId'), list]))
  const kindIds = new Map<string, number>()
  const listIds = new Map<string, string>()

  function kindOf(id: string): number {
    const known = kindIds.get(id)
    if (known) return known
    const kind = kinds.get(id) ?? ''
    const made = joined.addKind(own => described(kind)
      .replace(/<w:abstractNum [^>]*>/, `<w:abstractNum w:abstractNumId="${own}">`)
      .replace(/<w:(?:nsid|tmpl|styleLink|lvlPicBulletId) [^>]*>/g, '')
      .replace(/<w:pStyle [^>]*>/g, (tag) => {
        const name = styles().usedName(attribute(tag, 'w:val'))
        return name ? `<w:pStyle w:val="${name}"/>` : ''
      }))
    kindIds.set(id, made)
    return made
  }

  /** Some kinds of list only name the style that has their levels. */
  function described(kind: string): string {
    const link = /<w:numStyleLink w:val="([^"]*)"/.exec(kind)?.[1]
    return (link && [...kinds.values()].find(other => other.includes(`<w:styleLink w:val="${link}"`))) || kind
  }

  return (numId) => {
    const list = lists.get(numId)
    if (!list) return '0'
    const known = listIds.get(numId)
    if (known) return known
    const kind = kindOf(/<w:abstractNumId w:val="(\d+)"/.exec(list)?.[1] ?? '')
    const made = joined.addList(id => list.replace(/<w:num [^>]*>/, `<w:num w:numId="${id}">`).replace(/<w:abstractNumId [^>]*>/, `<w:abstractNumId w:val="${kind}"/>`))
    listIds.set(numId, made)
    return made
  }
}
