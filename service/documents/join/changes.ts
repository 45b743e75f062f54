/** What tells of a tracked change. */
const CHANGE = /<w:(?:ins|del|moveFrom|moveTo|cellIns|cellDel|cellMerge|\w+Change)[ />]/

/** Who made a change. The name may have a ">", which would end its tag too early. */
const AUTHOR = / w:author="[^"]*"/g

/** What a change has kept of a former look, and where moved text begins and ends. */
const FORMER = /<w:(\w+Change)(?: [^>]*?)?(?:\/>|>[^]*?<\/w:\1>)|<w:\w+Range(?:Start|End)(?: [^>]*)?>/g

const PARAGRAPH = /(?<start><w:p(?: [^>]*)?>)\s*(?<look><w:pPr>(?:(?!<\/w:pPr>)[^])*<\/w:pPr>|<w:pPr\/>)?/
const NEXT_PARAGRAPH = new RegExp(`(?<between>(?:\\s|<w:(?:bookmark|perm)[^>]*>)*)${PARAGRAPH.source}`, 'y')

/** A text as it is once all its tracked changes are accepted, which is what the document editor shows. */
export function accepted(xml: string): string {
  if (!CHANGE.test(xml)) return xml
  let text = without('(?:del|moveFrom)', xml.replace(AUTHOR, '').replace(FORMER, ''))
  text = without('tr', text, row => row.split('<w:tc', 1)[0].includes('<w:del '))
  text = without('tc', text, cell => cell.split('</w:tcPr>', 1)[0].includes('<w:cellDel '))
  text = text.replace(/<w:(tbl|tr)(?: [^>]*)?>(?:(?!<w:tc>|<w:tc |<\/w:\1>)[^])*<\/w:\1>/g, bookmarksOf)
  return withoutDeletedEnds(text).replace(/<\/?w:(?:ins|del|moveFrom|moveTo|cellIns|cellDel|cellMerge)(?: [^>]*)?>/g, '')
}

/** Leaves out elements, but for the bookmarks in them. Such elements may lie within each other. */
function without(element: string, xml: string, isDeleted = (_begun: string) => true): string {
  const [start, end] = [`<w:${element}(?: [^>]*[^/>])?>`, `</w:${element}>`]
  const [starts, ends] = [new RegExp(`^${start}`), new RegExp(`${end}$`)]
  let depth = 0
  return xml.split(new RegExp(`(?=${start})|(?<=${end})`)).map((piece) => {
    if (starts.test(piece) && (depth || isDeleted(piece))) depth += 1
    if (!depth) return piece
    if (ends.test(piece)) depth -= 1
    return bookmarksOf(piece)
  }).join('')
}

function bookmarksOf(xml: string): string {
  return xml.match(/<w:bookmark[^>]*>/g)?.join('') ?? ''
}

/** Where a paragraph's end was deleted, the next paragraph joins it, and gives both its look. */
function withoutDeletedEnds(xml: string): string {
  const tags = new RegExp(`${PARAGRAPH.source}|</w:p>`, 'g')
  const isDeleted = (look = '') => /<w:(?:del|moveFrom) /.test(look)
  const written: string[] = []
  /** The paragraphs that haven't ended yet, several where text boxes lie in them: where in `written` their look stands. */
  const open: { look: number, joined: boolean }[] = []
  const whole = xml.replace(/<w:p((?: [^>]*)?)\/>/g, '<w:p$1></w:p>')
  let at = 0
  for (let tag = tags.exec(whole); tag; tag = tags.exec(whole)) {
    written.push(whole.slice(at, tag.index))
    at = tags.lastIndex
    const { start, look = '' } = tag.groups!
    if (start) {
      open.push({ look: written.push(start, look) - 1, joined: isDeleted(look) })
      continue
    }
    const paragraph = open.at(-1)!
    NEXT_PARAGRAPH.lastIndex = at
    const next = paragraph.joined && NEXT_PARAGRAPH.exec(whole)?.groups
    if (next) {
      written[paragraph.look] = next.look ?? ''
      written.push(next.between)
      paragraph.joined = isDeleted(next.look)
      at = tags.lastIndex = NEXT_PARAGRAPH.lastIndex
      continue
    }
    open.pop()
    written.push('</w:p>')
    if (!paragraph.joined || /<(?:w:r|w:fldSimple|m:\w+)[ >]/.test(written.slice(paragraph.look + 1).join(''))) continue
    // An empty paragraph is left out, unless it ends a cell, which needs one there.
    written[paragraph.look] = ''
    if (whole.startsWith('</', at)) continue
    written[paragraph.look - 1] = ''
    written.pop()
  }
  return written.join('') + whole.slice(at)
}
