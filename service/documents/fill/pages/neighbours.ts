import { officeMarkup, xml, type XmlNode } from 'easy-template-x'
import { dropRightWhile, dropWhile, sumBy, takeRightWhile, takeWhile, union, uniqBy } from 'lodash-es'
import { find, isOn, isScan, sightsIn } from '../nodes'
import { rowsOf } from '../place'
import type { Line } from './lines'
import { isEmpty } from './page-end'
import { recordOf, type Records } from './records'

/** What shares a page with scans, above and below them. */
export interface Neighbours {
  /** The rows with which each page of their table begins. */
  head: readonly Line[]
  above: readonly Line[]
  below: readonly Line[]
  /** What stands right above and below the scans, and has to go to the next page with them. */
  name: readonly Line[]
  caption: readonly Line[]
}

/** How a line ends that is no sentence, and so may be a heading. */
const HEADING_END = /[^\s。；] *$/

/** Up to so many rows at a table's top are taken for its title and its columns' names. */
const MOST_TITLES = 3

/** The closing lines of a form or a document stay with its scan if they take no more than a third of a page, or half a page if the last one is to sign on. */
const [CLOSING, SIGNED] = [3, 2]

const NOTES = /^[\s（(]*(?:[备附]?\s*注|(?:填写)?说\s*明)\s*\d*\s*[：:]/

/** How a line ends that is to be signed, sealed or dated. Notes speak of that, too, but in sentences or points. */
const TO_SIGN = /(?:[盖公签名印位用（(]\s*章|签\s*[字名]|日\s*期|年[\s_]*月[\s_]*日)[^。；]*$|^\s*\d{4}(?:年\d+月\d+日|-\d\d-\d\d)\s*$/
const DATE = /日\s*期|年[\s_]*月[\s_]*日|^\s*\d{4}/
const POINT = /^\s*[（(]?(?:\d{1,2}|[一二三四五六七八九十]+)\s*[.．、)）]/

/** A line that names a scan may ask for a seal, too, but on the scan. One that names a paper and leaves room to write is itself to sign on. */
const PAPER = /[复影]印件|扫描件|反面|粘贴处|[证照书本]件?\s*[（(][^：:_]*[：:]?$|^\s*附/

/** The next line to sign on belongs to the one before if it is among so many lines below it, and those between are blank or ask for a number or an address. */
const NEAR = 4
const ASKS = /[：:_]/

/** The choices of lines that may share a page with the scans in the lines between `from` and `to`: the best first, at last the one that leaves the scans the most room. */
export function neighboursOf(lines: readonly Line[], from: number, to: number, records: Records): Neighbours[] {
  const head = headOf(lines, from)
  const record = recordOf(records, lines[from].node)
  const isOwn = (line: Line) => Boolean(record) && recordOf(records, line.node) === record && !line.hasScans
  const own = lines[from].beginsPage ? [] : sinceBegin(takeRightWhile(lines.slice(0, from), isOwn))
  const before = lines[from - own.length].beginsPage ? [] : takeRightWhile(lines.slice(0, from - own.length), line => !line.hasScans)
  const page = sinceBegin(before)
  const isWhole = !before.length || page[0].beginsPage
  const titles = page.filter(({ node }) => node.nodeName === 'w:tr' && node.parentNode === lines[from].node.parentNode)
  const areHeadings = isWhole && titles.length <= MOST_TITLES && page.every(line => isHeading(line) || titles.includes(line))

  if (record?.isRepeated) {
    const caption = takeWhile(lines.slice(to), line => isOwn(line) && !line.beginsPage && !isEmpty(line))
    const withName = { head, above: union(head, areHeadings ? page : takeRightWhile(before, line => line.isKept), own), below: caption, name: own, caption }
    return [
      ...closingsAt(lines, to + caption.length, records).map(closing => ({ ...withName, below: [...caption, ...closing] })),
      withName,
      { ...withName, above: head, name: [] },
    ]
  }

  // A form belongs together, from its heading or its page's top down to the lines to sign on.
  const closings = closingsAt(lines, to, records)
  const label = own.length ? own : before.slice(-1).filter(line => !line.isBlank && isLabel(line, lines[from]))
  const heading = before.findLastIndex((line, at) => line.isKept && !before[at - 1]?.isKept)
  const form = isWhole ? page : heading < 0 ? label : before.slice(heading)
  const kept = isWhole ? own : union(form, own)
  const withForm = { above: union(head, form, own), name: kept }
  const withLabel = { above: union(head, label), name: label }
  const choices = [
    ...closings.map(closing => ({ ...withForm, below: closing, caption: isWhole ? [] : closing })),
    // A scan that goes to the next page without its form takes all lines to sign on along, which would otherwise stand alone, but other closing lines only up to
    // a third of a page: with more, it would have little room, and the form's page stay half empty.
    ...areHeadings ? [] : closings.filter(closing => takeUpTo(CLOSING, closing) || isToSign(withoutBegin(closing)[0])).map(closing => ({ ...withLabel, below: closing, caption: closing })),
    { ...withForm, below: [], caption: [] },
    { ...withLabel, below: [], caption: [] },
  ]
  return choices.map(choice => ({ head, ...choice }))
}

/**
 * The form's closing lines from a place on, up to the next heading or page: its last sentence and the lines to sign on. First as they are, then without the
 * blank lines above them, at last also without the notes below them.
 */
function closingsAt(lines: readonly Line[], at: number, records: Records): (readonly Line[])[] {
  const behind = takeWhile(lines.slice(at), line => !line.hasScans && !line.beginsPage && !line.isKept && (line.isBlank || !recordOf(records, line.node)))
  const next = lines[at + behind.length] as Line | undefined
  // Before another form without a heading of its own, only lines to sign on tell what belongs to this one.
  const isEnd = !next || next.beginsPage || next.isKept

  const notes = behind.findIndex(({ node }) => NOTES.test(textIn(node)))
  const signed = notes < 0 ? [] : withoutEnd(behind.slice(0, notes))
  const upToBlank = behind.flatMap(({ isBlank }, index) => isBlank ? [withoutEnd(behind.slice(0, index))] : [])
  // Lines to sign on aren't parted from each other.
  const isWhole = (some: readonly Line[]) => some.length > 0 && !behind.slice(some.length).some(isToSign)
  const closing = [withoutEnd(behind), signed, ...upToBlank.toReversed()]
    .find(some => isWhole(some) && (isEnd || isToSign(some.at(-1)!)) && takeUpTo(isToSign(some.at(-1)!) ? SIGNED : CLOSING, some))
  if (!closing) return []
  const canLeaveNotes = signed.length < closing.length && isWhole(signed)
  return uniqBy([closing, withoutBegin(closing), ...canLeaveNotes ? [withoutBegin(signed)] : []], 'length').filter(some => some.length)
}

/** The lines that have to stay with the next one, so that no signature or date is parted from those above it. What follows a date is for others to sign. */
export function signedWith(lines: readonly Line[], at: number): readonly Line[] {
  if (!isToSign(lines[at]) || DATE.test(textIn(lines[at].node))) return []
  const next = lines.slice(at + 1, at + 1 + NEAR).findIndex(isToSign)
  const belongs = (line: Line) => !line.beginsPage && !line.isKept && !line.hasScans && (line.isBlank || isToSign(line) || ASKS.test(textIn(line.node)))
  return lines.slice(at + 1, at + 2 + next).every(belongs) ? lines.slice(at, at + 1 + next) : []
}

const withoutBegin = (lines: readonly Line[]) => dropWhile(lines, isEmpty)
const withoutEnd = (lines: readonly Line[]) => dropRightWhile(lines, isEmpty)

/** Whether lines take no more than a half, a third and so on of their page. */
const takeUpTo = (part: number, lines: readonly Line[]) => sumBy(withoutBegin(lines), 'height') <= lines[0].page.height / part

function headOf(lines: readonly Line[], at: number): Line[] {
  if (isScan(lines[at].node)) return []
  const rows = rowsOf(officeMarkup.query.containingTableNode(lines[at].node)).filter(row => isOn(find(row, 'w:trPr', 'w:tblHeader')))
  return rows.length ? lines.filter(({ node }) => rows.includes(node)) : []
}

function sinceBegin(lines: readonly Line[]): readonly Line[] {
  return lines.slice(Math.max(0, lines.findLastIndex(line => line.beginsPage)))
}

function isHeading({ node, isBlank, isKept }: Line): boolean {
  return node.nodeName === 'w:p' && (isBlank || isKept || HEADING_END.test(textIn(node)))
}

/** Whether a line right above scans seems to name them: a heading, or a row of their table. */
function isLabel(line: Line, scans: Line): boolean {
  return HEADING_END.test(textIn(line.node)) && (line.node.nodeName === 'w:p' ? !isToSign(line) : line.node.parentNode === scans.node.parentNode)
}

function isToSign({ node }: Line): boolean {
  const text = textIn(node)
  return TO_SIGN.test(text) && ![NOTES, POINT, PAPER].some(other => other.test(text))
}

function textIn(node: XmlNode): string {
  return sightsIn(node).map(sight => xml.query.isTextNode(sight) ? sight.textContent : '').join('')
}
