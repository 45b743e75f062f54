import { attribute } from '../word/xml'
import type { PartStyles } from './styles'

/** The lists of a joined document. Each part begins its own anew, as it did. */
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

  /** Some kinds only name the style that has their levels. */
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
