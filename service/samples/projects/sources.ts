/*
 * Starts a project at a plausible past moment and tells the caller when that was and when bids
 * open. A source is either an index into the tender sections, which is collected, or a work
 * entered by hand, for which an id is requested and the details are made up. Both ways set the
 * shared clock before acting and leave it there, so callers must move it on themselves.
 */
import dayjs, { type Dayjs } from 'dayjs'
import type { Id } from '@/contract/envelope'
import type { Viewer } from '../../accounts/tokens'
import { regionTree } from '../../platform/reference/regions'
import { sourceUrl } from '../../tenders/notices/source-page'
import type { Samples } from '../samples'
import { tenderUnit } from '../tenders/units'
import { inOfficeHours, nextOpenings, onWorkday } from '../times'
import type { Work } from './works'

/** A tender section by its number, or a project entered by hand that opens in so many days. */
export type Source = number | { work: Work, opensIn: number, page?: boolean }

export const byHand = (work: Work, opensIn: number, page = false): Source => ({ work, opensIn, page })

/** Names of projects begin with their city. */
const cities = regionTree(2).flatMap(province => province.subNodeList ?? [])

export interface Begun {
  instId: Id
  begun: Dayjs
  opening: Dayjs
}

/** Takes the project from its notice the day after that was published, or enters it some weeks before the opening. */
export async function begin(samples: Samples, now: Dayjs, source: Source, viewer: Viewer, edition: '' | '/pe' = ''): Promise<Begun> {
  const { clock, store, act } = samples
  const paths = `/lh-bidctr/uws${edition}/proj_bid_flow/inst_start` as const
  if (typeof source === 'number') {
    // The number is a position in the list of sections, not an id, and the section needs at least
    // one notice.
    const { projSecId, notices: [tender], bidOpenTime } = store.sections.all()[source]
    const begun = dayjs(tender.noticeTime).add(1, 'day')
    clock.set(inOfficeHours(begun, now).valueOf())
    return { ...await act(`${paths}/collect`, { projSecId }, viewer), begun, opening: dayjs(bidOpenTime) }
  }
  const { work: [projName, secBudget], opensIn, page } = source
  const soon = nextOpenings(now)
  // A fraction picks from the coming openings by share: 0.5 of six gives index 3, so it must stay
  // below 1. A whole number counts days from now, at 09:30, passed through onWorkday.
  const opening = opensIn % 1 ? soon[Math.floor(soon.length * opensIn)] : onWorkday(now.add(opensIn, 'day').hour(9).minute(30).second(0), now)
  // Takes the earlier of two moments, so a distant opening can't put the beginning in the future.
  // With a budget of 420 and an opening 40 days off, 28 days before it is still to come, so the
  // project begins 3 + 420 % 20 = 3 days ago.
  const begun = dayjs(Math.min(opening.subtract(28, 'day').valueOf(), now.subtract(3 + secBudget % 20, 'day').valueOf()))
  clock.set(inOfficeHours(begun, now).valueOf())
  // The id is needed first, because its last three digits end the project code.
  const instId = await act(`${paths}/generation/id`, {}, viewer)
  // The name must begin with a known city, since the city code is read from the match without a
  // check.
  await act(`${paths}/create`, {
    instId, projName, secBudget, ...tenderUnit(projName), projCode: `LX${begun.format('YYYYMMDD')}${String(instId).slice(-3)}`,
    bidOpenTime: opening.format('YYYY-MM-DD HH:mm:ss'), bidApplyTimeEnd: opening.subtract(5, 'day').format('YYYY-MM-DD 17:00:00'),
    cityCode: cities.find(city => projName.startsWith(city.regionName))!.regionCode,
    bidNoticeSrcUrl: page ? sourceUrl(samples, store.sections.all()[45].notices[0]) : '', bidFlowFile: {},
  }, viewer)
  return { instId, begun, opening }
}
