/*
 * Answers the public search for notices and the views of a single section: its full detail, the
 * list of its notices and a short form. The search filters the published notices, sorts them and
 * shapes them with `noticeRow`, which the detail and the short form reuse. `contentOf` adds the
 * text, source link and files wherever a notice is shown in full.
 */
import type { NoticeContent, NoticeServices } from '@/contract/tenders/notices'
import { found } from '../../engine/answers'
import type { Handlers } from '../../engine/gateway'
import { newestFirst, page } from '../../engine/lists'
import { footprints, stars } from '../../platform/marks'
import type { Service } from '../../service'
import type { TenderNotice } from '../records'
import { foundSection, leading, noticesOf, noticeTypeNames, published } from '../sections'
import { noticeRow } from './rows'
import { noticeFilter } from './search'
import { sourceUrl } from './source-page'

/**
 * Picks the paths answered here out of the contract. Those for starred and browsed sections match
 * neither pattern.
 */
type Path = Extract<keyof NoticeServices, `${string}/do_proj_sec_notice_query_min` | `/lh-bidctr/uws/project/${string}`>

export const notices: Handlers<Path> = {
  '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min': (call) => {
    // `noticeFilter` is called once and returns the test, so the request is not parsed again for
    // each notice.
    const matches = published(call).filter(noticeFilter(call.request))
    return page(newestFirst(matches, ({ notice }) => notice.noticeTime), call.request, noticeRow(call), 10)
  },

  '/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_for_pc': (call) => {
    // The clock decides which notice leads the section at this moment. A section with none to show
    // is refused here, before a footprint is left.
    const { section, notice } = found(leading(foundSection(call, call.request.projSecId), call.clock.text()))
    // Opening the detail is what puts a section into the caller's browsing history, which is read
    // from the same marks.
    footprints.add(call, 'section', section.projSecId)
    return {
      ...noticeRow(call)({ section, notice }),
      ...contentOf(call, notice),
      ownerLinkName: section.ownerLinkName,
      ownerLinkPhone: section.ownerLinkPhone,
      agencyName: section.agencyName,
      bidTendDeposit: section.bidTendDeposit,
      bidTendDepositEndTime: section.bidTendDepositEndTime,
      projGuaranteeInfoList: section.guarantees,
      ifStar: stars.has(call, 'section', section.projSecId),
    }
  },

  '/lh-bidctr/uws/project/proj_sec_inf/notice_detail': (call) => {
    const section = foundSection(call, call.request.projSecId)
    return noticesOf(section, call.clock.text()).map(notice => ({
      noticeId: notice.noticeId,
      projSecId: section.projSecId,
      noticeType: notice.noticeType,
      noticeTypeName: noticeTypeNames[notice.noticeType],
      noticeTime: notice.noticeTime,
      dataMtimeStr: notice.dataMtime,
      ...contentOf(call, notice),
    }))
  },

  '/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_min': (call) => {
    const section = foundSection(call, call.request.projSecId)
    // A row needs some notice, and the first will do: the three fields kept here depend on the
    // section alone.
    const { projName, projCode, hasBidInst } = noticeRow(call)({ section, notice: section.notices[0] })
    return { projName, projCode, hasBidInst }
  },
}

function contentOf(service: Service, notice: TenderNotice): NoticeContent {
  return { noticeCttHtml: notice.html, srcLinkUrl: sourceUrl(service, notice), noticeFileObjList: service.files.showAll(notice.fileIds) }
}
