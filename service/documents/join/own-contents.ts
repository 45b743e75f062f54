const MARK = /<w:fldChar [^>]*?w:fldCharType="(\w+)"[^>]*?(?:\/>|>[^]*?<\/w:fldChar>)|<w:instrText(?: [^>]*)?>([^<]*)<\/w:instrText>/g

interface Field {
  instruction: string
  marks: RegExpExecArray[]
  namesPages: boolean
}

/**
 * A part's own table of contents that has its lines already, as lines alone: each finds its page by itself. As one field it would keep its former pages
 * in some programs, and list the headings of all other parts in others.
 */
export function withOwnContents(xml: string): string {
  const open: Field[] = []
  const left: RegExpExecArray[] = []
  for (const mark of xml.matchAll(MARK)) {
    const [, type, instruction = ''] = mark
    if (type === 'begin') open.push({ instruction: '', marks: [], namesPages: false })
    const field = open.at(-1)
    if (!field) continue
    field.marks.push(mark)
    field.instruction += instruction
    if (type !== 'end') continue
    open.pop()
    if (/^\s*PAGEREF\b/i.test(field.instruction)) for (const around of open) around.namesPages = true
    if (/^\s*TOC\b/i.test(field.instruction) && field.namesPages) left.push(...field.marks)
  }
  if (!left.length) return xml
  let at = 0
  const kept = left.sort((a, b) => a.index - b.index).map(({ 0: mark, index }) => {
    const text = xml.slice(at, index)
    at = index + mark.length
    return text
  })
  return kept.join('') + xml.slice(at)
}
