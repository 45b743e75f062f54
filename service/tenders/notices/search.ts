/*
 * Builds one test for notices out of a search request. Each helper below reads its part of the
 * request and returns either a test or false when nothing was asked, and `noticeFilter` joins the
 * tests that remain. Several helpers are exported, so that other rules can be put together from
 * the same parts.
 */
import type { NoticeSearch } from '@/contract/tenders/notices'
import type { Incoming } from '../../engine/gateway'
import { comparable, within } from '../../engine/lists'
import { ids, number, text } from '../../engine/read'
import { regionFilter } from '../../platform/reference/regions'
import type { Published } from '../sections'

export type NoticeFilter = (published: Published) => boolean

/** Reads the request once: the filter runs over every notice there is. */
export function noticeFilter(request: Incoming<NoticeSearch>): NoticeFilter {
  const tests: (NoticeFilter | false)[] = [
    among(ids(request.noticeTypeList), ({ notice }) => notice.noticeType),
    among(ids(request.projTypeList), ({ section }) => section.projType),
    among(ids(request.tradeCenterCode), ({ section }) => section.tradeCenterCode),
    among(ids(request.entId), ({ section }) => String(section.winnerEntId)),
    times(request.noticeTimeStart, request.noticeTimeEnd, ({ notice }) => notice.noticeTime),
    times(request.bidOpenTimeStart, request.bidOpenTimeEnd, ({ section }) => section.bidOpenTime),
    amounts(request.bidBudgetStart, request.bidBudgetEnd, ({ section }) => section.bidBudget),
    regions(request.bidOpenAddrRegionCodeList),
    presence(request.existContact, ({ section }) => section.ownerLinkPhone !== ''),
    presence(request.existAttachment, ({ notice }) => notice.fileIds.length > 0),
    mentions([text(request.projName)], { fullText: text(request.searchScope) === '2', anyOrder: text(request.searchType) === '2' }),
  ]
  // Dropping the false entries leaves only conditions that were asked for, and all of them must
  // hold. If none is left, `every` is true and each notice passes.
  const asked = tests.filter(test => test !== false)
  return published => asked.every(test => test(published))
}

/**
 * Any of the keywords as a whole, or in any order each of its words, which spaces separate. They are looked for in the title,
 * or in all that the notice says.
 */
export function mentions(keywords: string[], { fullText, anyOrder }: { fullText: boolean, anyOrder: boolean }): NoticeFilter | false {
  // Each keyword becomes a group of words. "road bridge" gives two words to be found separately if
  // `anyOrder` is set, otherwise the single phrase "road bridge". Empty words are dropped, since
  // every text would contain them.
  const wanted = keywords.map(comparable).map(keyword => (anyOrder ? keyword.split(/\s+/) : [keyword.trim()]).filter(Boolean))
    .filter(words => words.length > 0)
  if (!wanted.length) return false
  return ({ section, notice }) => {
    // Tags are cut out of the notice, so their names and attributes are not searched. Keywords and
    // text both pass through `comparable`, without which they might not meet.
    const said = comparable(fullText
      ? [section.projName, section.ownerName, section.projCode, notice.html.replace(/<[^>]*>/g, '')].join('\n')
      : section.projName)
    // One group is enough, but within it every word has to occur.
    return wanted.some(words => words.every(word => said.includes(word)))
  }
}

export function regions(chosen: unknown): NoticeFilter | false {
  // An empty choice means no condition on the region, not a condition that nothing meets.
  if (!ids(chosen).length) return false
  const inRegions = regionFilter(chosen)
  return ({ section }) => inRegions(section.regionCode)
}

export function among(wanted: readonly string[], valueOf: (published: Published) => string): NoticeFilter | false {
  // Values have to be equal in full. An empty list gives false, which leaves the condition out.
  return wanted.length > 0 && (published => wanted.includes(valueOf(published)))
}

function times(from: unknown, to: unknown, timeOf: (published: Published) => string | undefined): NoticeFilter | false {
  const [first, last] = [text(from), text(to)]
  // One bound is enough to make the condition count; the expression is "" only if both are empty.
  return (first || last) !== '' && (published => within(timeOf(published), first, last))
}

function amounts(from: unknown, to: unknown, amountOf: (published: Published) => number | undefined): NoticeFilter | false {
  const [least, most] = [number(from), number(to)]
  // Compared with undefined because 0 is a valid bound. With only a start of 100, an amount of 100
  // passes, while 99 fails, and so does a section that states no amount.
  if (least === undefined && most === undefined) return false
  return (published) => {
    const amount = amountOf(published)
    return amount !== undefined && amount >= (least ?? -Infinity) && amount <= (most ?? Infinity)
  }
}

/** "1" with, "2" without. */
function presence(wanted: unknown, has: (published: Published) => boolean): NoticeFilter | false {
  // An empty choice sets no condition. "1" needs `has` to be true, and any other value needs it to
  // be false.
  const choice = text(wanted)
  return choice !== '' && (published => has(published) === (choice === '1'))
}
