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
  /** What stands right above and below them, and has to go to the next page with them. */
  name: readonly Line[]
  caption: readonly Line[]
}

/** How a line ends that is no sentence, and so may be a heading. */
const HEADING_END = /[^\s。；] *$/

/** Up to so many rows at a table's top are taken for its title and its columns' names. */
const MOST_TITLES = 3

/** What closes a form or a document stays with its scan where it takes no more than a third of a page. */
const CLOSING = 3

const NOTES = /^[\s（(]*(?:[备附]?注|说明)\s*\d*\s*[：:]/

/** How a line ends that is to be signed, sealed or dated. Notes speak of that, too, but in sentences. */
const TO_SIGN = /(?:章|签字|签名|日期|年\s*月\s*日)[^。；]*$/

/** What may share a page with the scans in the lines from one place to another: the best first, at last what leaves them the most room. */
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
    ...areHeadings ? [] : closings.map(closing => ({ ...withLabel, below: closing, caption: closing })),
    { ...withForm, below: [], caption: [] },
    { ...withLabel, below: [], caption: [] },
  ]
  return choices.map(choice => ({ head, ...choice }))
}

/**
 * The last sentence and the lines to sign on that stand there, before the next heading or page: as they are, then without the blank lines above them, at
 * last also without the notes below them.
 */
function closingsAt(lines: readonly Line[], at: number, records: Records): (readonly Line[])[] {
  const behind = takeWhile(lines.slice(at), line => !line.hasScans && !line.beginsPage && !line.isKept && (line.isBlank || !recordOf(records, line.node)))
  const next = lines[at + behind.length] as Line | undefined
  if (next && !next.beginsPage && !next.isKept) return []

  const notes = behind.findIndex(({ node }) => NOTES.test(textIn(node)))
  const signed = notes < 0 ? [] : withoutEnd(behind.slice(0, notes))
  const upToBlank = behind.flatMap(({ isBlank }, index) => isBlank ? [withoutEnd(behind.slice(0, index))] : [])
  const closing = [withoutEnd(behind), signed, ...upToBlank.toReversed()]
    .find(some => some.length && sumBy(withoutBegin(some), 'height') <= lines[at - 1].page.height / CLOSING)
  if (!closing) return []
  const canLeaveNotes = signed.length < closing.length && !behind.slice(notes + 1).some(({ node }) => TO_SIGN.test(textIn(node)))
  return uniqBy([closing, withoutBegin(closing), ...canLeaveNotes ? [withoutBegin(signed)] : []], 'length').filter(some => some.length)
}

const withoutBegin = (lines: readonly Line[]) => dropWhile(lines, isEmpty)
const withoutEnd = (lines: readonly Line[]) => dropRightWhile(lines, isEmpty)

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
function isLabel({ node }: Line, scans: Line): boolean {
  return HEADING_END.test(textIn(node)) && (node.nodeName === 'w:p' || node.parentNode === scans.node.parentNode)
}

function textIn(node: XmlNode): string {
  return sightsIn(node).map(sight => xml.query.isTextNode(sight) ? sight.textContent : '').join('')
}
