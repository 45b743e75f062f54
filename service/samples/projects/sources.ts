import dayjs, { type Dayjs } from 'dayjs'
import type { Id } from '@/contract/envelope'
import type { Viewer } from '../../accounts/tokens'
import { regionTree } from '../../platform/reference/regions'
import { sourceUrl } from '../../tenders/notices/source-page'
import type { Samples } from '../samples'

/** A tender section by its number, or a project entered by hand that opens in so many days. */
export type Source = number | { name: string, opensIn: number, page?: boolean }

export const byHand = (name: string, opensIn: number, page = false): Source => ({ name, opensIn, page })

/** Names of projects begin with their city. */
const cities = regionTree(2).flatMap(province => province.subNodeList ?? [])

export interface Begun {
  instId: Id
  begun: Dayjs
  opening: Dayjs
}

/** Takes the project from its notice soon after that was published, or enters it some weeks before the opening. */
export async function begin(samples: Samples, now: Dayjs, source: Source, viewer: Viewer, edition: '' | '/pe' = ''): Promise<Begun> {
  const { clock, store, act } = samples
  const paths = `/lh-bidctr/uws${edition}/proj_bid_flow/inst_start` as const
  if (typeof source === 'number') {
    const { projSecId, notices: [tender], bidOpenTime } = store.sections.all()[source]
    const begun = dayjs(tender.noticeTime).add(5, 'hour')
    clock.set(begun.valueOf())
    return { ...await act(`${paths}/collect`, { projSecId }, viewer), begun, opening: dayjs(bidOpenTime) }
  }
  const { name, opensIn, page } = source
  const opening = opensIn % 1 ? now.add(opensIn * 24, 'hour') : now.add(opensIn, 'day').hour(9).minute(30).second(0)
  const begun = dayjs(Math.min(opening.subtract(28, 'day').valueOf(), now.subtract(3, 'day').valueOf()))
  clock.set(begun.valueOf())
  const instId = await act(`${paths}/generation/id`, {}, viewer)
  await act(`${paths}/create`, {
    instId, projName: name, projCode: `LX${begun.format('YYYYMMDD')}${String(instId).slice(-3)}`,
    bidOpenTime: opening.format('YYYY-MM-DD HH:mm:ss'), bidApplyTimeEnd: opening.subtract(5, 'day').format('YYYY-MM-DD 17:00:00'),
    secBudget: 380 + name.length * 95, cityCode: cities.find(city => name.startsWith(city.regionName))!.regionCode, ownerName: '福州云汀城建发展有限公司', ownerLinkName: '陈工',
    ownerLinkPhone: '0591-80002019', bidNoticeSrcUrl: page ? sourceUrl(samples, store.sections.all()[45].notices[0]) : '', bidFlowFile: {},
  }, viewer)
  return { instId, begun, opening }
}
