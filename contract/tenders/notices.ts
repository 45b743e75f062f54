import type { DateTime, Id, Nothing, Paged, Paging } from '../envelope'
import type { StoredFile } from '../files'

/** "3" tender, "5" change, "11" award, "9" opening. */
export type NoticeType = '3' | '5' | '11' | '9'

/** 1 tender, 5 award: the kinds of notices that stars, footprints and the robot tell apart. */
export type NoticeKind = 1 | 5

/** One notice of a tender section, as lists show it. */
export interface BidNotice {
  projSecId: Id
  noticeId: Id
  projName: string
  projCode: string
  noticeType: NoticeType
  noticeTypeName: string
  noticeTime: DateTime
  bidOpenAddrRegionFullName: string
  projTypeName: string
  ownerName: string
  /** Amounts are in 万元. */
  bidBudget?: number
  bidAwardAmt?: number
  bidInfPublishTime: DateTime
  bidApplyTimeEnd?: DateTime
  bidOpenTime?: DateTime
  /** 2: taken down. */
  bsiStepStatus: number
  /** The viewer's company, or the viewer, already has a bid project for the section. */
  hasBidInst: boolean
}

export interface Guarantee {
  channelsPartnersName: string
  guaranteeTypeName: string
  endtime: DateTime
}

/** What belongs to the notice itself, not to its tender section. */
export interface NoticeContent {
  noticeCttHtml: string
  srcLinkUrl: string
  noticeFileObjList: StoredFile[]
}

export interface NoticeDetail extends BidNotice, NoticeContent {
  ownerLinkName: string
  /** Free text with numbers and names. */
  ownerLinkPhone: string
  agencyName: string
  bidTendDeposit?: number
  bidTendDepositEndTime?: DateTime
  projGuaranteeInfoList: Guarantee[]
  ifStar: boolean
}

/** One of the notices of a tender section, with only what differs between them: the rest is in the section's detail. */
export interface RelatedNotice extends NoticeContent {
  noticeId: Id
  projSecId: Id
  noticeType: NoticeType
  noticeTypeName: string
  noticeTime: DateTime
  dataMtimeStr: DateTime
}

export interface NoticeSearch extends Paging {
  projName?: string
  noticeTypeList?: (number | string)[]
  noticeTimeStart?: DateTime
  noticeTimeEnd?: DateTime
  /** A province stands for all its cities only when none of them is in the list. */
  bidOpenAddrRegionCodeList?: string | string[]
  projTypeList?: string | string[]
  bidBudgetStart?: number | string
  bidBudgetEnd?: number | string
  /** "1" with, "2" without. */
  existContact?: string
  existAttachment?: string
  /** "1" title, "2" full text. */
  searchScope?: string
  /** "1" exact, "2" fuzzy. */
  searchType?: string
  bidOpenTimeStart?: DateTime
  bidOpenTimeEnd?: DateTime
  tradeCenterCode?: string
  /** The company that has won. */
  entId?: Id
  /** To get suggestions, the typed text is sent as `projName`, `companyName` and `centerName` at once. */
  companyName?: string
  centerName?: string
}

/** One of the three flags says which of the viewer's sections are meant. */
export interface OwnNoticeSearch extends Paging {
  ifMatchRule?: boolean
  ifStar?: boolean
  ifBrowse?: boolean
  bidFlowStepStatusList?: number[]
  bidInfPublishTimeStart?: DateTime
  bidInfPublishTimeEnd?: DateTime
}

/** `code` 1000: refused, with a `message`. */
export interface StarResult {
  code: number
  message: string
}

export interface NoticeServices {
  '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min': { request: NoticeSearch, reply: Paged<BidNotice> }
  '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min': { request: OwnNoticeSearch, reply: Paged<BidNotice> }
  '/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_for_pc': { request: { projSecId: Id }, reply: NoticeDetail }
  '/lh-bidctr/uws/project/proj_sec_inf/notice_detail': { request: { projSecId: Id }, reply: RelatedNotice[] }
  '/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_min': {
    request: { projSecId: Id }
    reply: { projName: string, projCode: string, hasBidInst: boolean }
  }
  /** `dataStatus` 1 stars, 0 removes the stars of these sections, or of a whole kind. */
  '/lh-bidctr/uws/proj/extend/star': {
    request: { dataStatus: number, projSecId?: Id | Id[], bidFlowStepStatus?: number }
    reply: StarResult
  }
  '/lh-bidctr/uws/proj/extend/browse': { request: { dataStatus: number, bidFlowStepStatus: number }, reply: Nothing }
}
