/*
 * Turns a section and one of its notices into the row that lists and details show. `noticeRow`
 * works in two steps: the first call looks up what the caller has taken, and the function it
 * returns is then applied to each notice.
 */
import type { BidNotice } from '@/contract/tenders/notices'
import type { Viewer } from '../../accounts/tokens'
import { dictionaryName } from '../../platform/reference/dictionaries'
import { regionFullName } from '../../platform/reference/regions'
import { takenSections } from '../../projects/taken'
import type { Service } from '../../service'
import { noticeTypeNames, type Published } from '../sections'

/** How notices look to the caller, who may already have bid projects for some. */
export function noticeRow({ store, viewer }: Service & { viewer: Viewer | undefined }): (published: Published) => BidNotice {
  // Read once per request rather than per row. Without a signed-in viewer the set is empty, and
  // `hasBidInst` is false throughout.
  const taken = viewer ? takenSections({ store }, viewer.userId) : new Set<number>()
  // The award amount appears only on notices of type "11", even if the section has one already.
  // `bidInfPublishTime` comes from the section's first notice, whichever notice the row shows, so
  // a section needs at least one.
  return ({ section, notice }) => ({
    projSecId: section.projSecId,
    noticeId: notice.noticeId,
    projName: section.projName,
    projCode: section.projCode,
    noticeType: notice.noticeType,
    noticeTypeName: noticeTypeNames[notice.noticeType],
    noticeTime: notice.noticeTime,
    bidOpenAddrRegionFullName: regionFullName(section.regionCode),
    projTypeName: dictionaryName('projBuildType', section.projType),
    ownerName: section.ownerName,
    bidBudget: section.bidBudget,
    bidAwardAmt: notice.noticeType === '11' ? section.bidAwardAmt : undefined,
    bidInfPublishTime: section.notices[0].noticeTime,
    bidApplyTimeEnd: section.bidApplyTimeEnd,
    bidOpenTime: section.bidOpenTime,
    bsiStepStatus: section.takenDown ? 2 : 1,
    hasBidInst: taken.has(section.projSecId),
  })
}
