import { attribute, withAttribute } from '../word/xml'
import { CONTENTS } from './contents'
import type { Joined } from './joined'
import { BLANK_FOOT, SECTION } from './sections'

const FIGURES = /^(?:[\s\d一二三四五六七八九十百第页共总\-–—~·.,，、:：/|()（）]|page|of)*$/i
const PAGE = /(?:<w:instrText(?: [^>]*)?>|w:instr=")\s*PAGE\b/
const OTHERS = /<(?:w:drawing|w:pict|w:object|w:tbl|w:sym|w:pBdr)[ >]/

/** An empty line. Some programs leave a run without words in it, or a bookmark for the place where their user was last. */
const EMPTY_LINE = /<w:p(?: [^>]*)?(?:\/>|>(?:<w:([pr])Pr>(?:(?!<\/w:\1Pr>)[^])*<\/w:\1Pr>|<w:[pr]Pr\/>|<\/?w:r(?: [^>]*)?>|<w:bookmark[^>]*>)*<\/w:p>)/g

/** The height of each line in a footer with the page's number, whatever styles and grids ask for. */
const LINE = 300

/** How near to the paper's lower edge a footer may stand: not all printers reach further. */
const LOWEST = 200

/** What follows the spacing among a paragraph's properties. */
const BEHIND_SPACING = /<w:(?:ind|contextualSpacing|mirrorIndents|suppressOverlap|jc|textDirection|textAlignment|textboxTightWrap|outlineLvl|divId|cnfStyle|rPr)[ />]|$/

interface Foot {
  path: string
  height: number
  /** How far the footer stands from the paper's lower edge. */
  distance: number
}

/**
 * Behind the table of contents, pages without a footer get that of another part which shows only the page's number, unless their header shows the number. The
 * footer stands within their own lower margin, so that nothing else moves.
 */
export function withPageNumbers(texts: readonly string[], joined: Joined, anyEvenPages: boolean): string[] {
  const pathOf = (id = BLANK_FOOT) => joined.relations.document.find(relation => relation.id === id)?.target.slice(1) ?? ''
  const read = (id?: string) => joined.parts.get(pathOf(id))?.toString() ?? ''
  const isBare = (id?: string) => !/<w:(?:t|instrText|fldSimple)[ >]/.test(read(id)) && !OTHERS.test(read(id))
  const feet = texts.map((text): Foot | undefined => {
    for (const [section] of text.matchAll(SECTION)) {
      const id = attribute(/<w:footerReference [^>]*w:type="default"[^>]*>/.exec(section)?.[0] ?? '', 'r:id')
      const foot = withoutEmptyLines(read(id))
      const words = Array.from(foot.matchAll(/<w:t(?: [^>]*)?>([^<]*)/g), ([, text]) => text).join('')
      if (PAGE.test(foot) && FIGURES.test(words) && !OTHERS.test(foot))
        return { path: pathOf(id), height: LINE * foot.match(/<w:p[ />]/g)!.length, distance: lengthIn(section, 'footer', 720) }
    }
    return undefined
  })

  /** The footers that are shown, by the kind of page: a section goes on with those of the one before. */
  const shown = new Map<string, string>()
  const heads = new Map<string, string>()
  let isBehind = false
  return texts.map((text, part) => {
    const foot = feet.find((each, index) => each && index !== part)
    // Office programs write empty footers by themselves. In a part that also has others, the empty ones are meant to be so.
    const areMeant = Array.from(text.matchAll(/<w:footerReference [^>]*>/g), ([tag]) => attribute(tag, 'r:id')).some(id => !isBare(id))
    let begin = 0
    return text.replace(SECTION, (section, end: number) => {
      for (const [tag, kind] of section.matchAll(/<w:(header|footer)Reference [^>]*>/g))
        (kind === 'header' ? heads : shown).set(attribute(tag, 'w:type'), attribute(tag, 'r:id'))
      const numbered = isBehind && foot ? withNumber(section, foot, areMeant) : section
      // A section is described within its last paragraph.
      const next = Math.max(end, text.indexOf('</w:p>', end))
      isBehind ||= CONTENTS.test(text.slice(begin, next))
      begin = next
      return numbered
    })
  })

  function withNumber(section: string, foot: Foot, areMeant: boolean): string {
    const pages = anyEvenPages ? ['default', 'even'] : ['default']
    const bare = pages.filter(page => areMeant ? (shown.get(page) ?? BLANK_FOOT) === BLANK_FOOT : isBare(shown.get(page)))
    if (!bare.length) return section
    // Pages whose header shows the number get an empty footer: without one they would repeat the footer of the section before, number included.
    const isTold = (page: string) => PAGE.test(read(heads.get(page)))
    const differs = /<w:titlePg(?:\/| w:val="(?:1|true|on)")/.test(section)
    const hasOwn = [...pages, ...differs ? ['first'] : []].some(page => (shown.get(page) ?? BLANK_FOOT) !== BLANK_FOOT)
    // Footers that a section has already, even empty ones, stay where they stand.
    const room = lengthIn(section, 'bottom', 1440) - foot.height
    const distance = hasOwn ? lengthIn(section, 'footer', 720) : Math.min(foot.distance, room)
    const fits = distance >= LOWEST && distance <= room && !bare.every(isTold)
    const references = bare.map(page => `<w:footerReference w:type="${page}" r:id="${fits && !isTold(page) ? lowFoot(foot.path) : shown.get(page) ?? BLANK_FOOT}"/>`)
    return section
      .replace(new RegExp(`<w:footerReference [^>]*w:type="(?:${bare.join('|')})"[^>]*>`, 'g'), '')
      .replace(/^<w:sectPr[^>]*>/, `$&${references.join('')}`)
      .replace(/<w:pgMar [^>]*>/, tag => hasOwn ? tag : withAttribute(tag, 'w:footer', String(fits ? distance : 0)))
  }

  /** A copy of a footer, with lines of a fixed height. */
  function lowFoot(path: string): string {
    const id = `${path.split('/')[1]}Numbers`
    const copy = `word/${id}.xml`
    if (joined.parts.has(copy)) return id
    const open = withoutEmptyLines(joined.parts.get(path)!.toString()).replace(/<w:p((?: [^>]*)?)\/>/g, '<w:p$1></w:p>')
    const low = open.replace(/(<w:p(?: [^>]*)?>)(?:<w:pPr>((?:(?!<\/w:pPr>)[^])*)<\/w:pPr>)?/g, (_whole, start: string, look = '') =>
      `${start}<w:pPr>${look.replace(/<w:spacing [^>]*w:(?:before|after|line)[^>]*>/, '')
        .replace(BEHIND_SPACING, `<w:spacing w:before="0" w:after="0" w:line="${LINE}" w:lineRule="exact"/>$&`)}</w:pPr>`)
    joined.parts.set(copy, Buffer.from(low))
    joined.types.set(copy, joined.types.get(path)!)
    joined.relations.document.push({ ...joined.relations.document.find(({ target }) => target === `/${path}`)!, id, target: `/${copy}` })
    return id
  }
}

/** A footer without its empty lines. Office programs leave one below a page number, which would need room, too. If the number stands in a frame, the line is needed to hold that. */
function withoutEmptyLines(foot: string): string {
  return foot.includes('<w:framePr ') ? foot : foot.replace(EMPTY_LINE, '')
}

function lengthIn(section: string, name: string, usual: number): number {
  const written = attribute(/<w:pgMar [^>]*>/.exec(section)?.[0] ?? '', `w:${name}`)
  return written ? Math.abs(Number(written)) : usual
}
