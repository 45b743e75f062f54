import type { Day, Id, Listing, Nothing, Paging } from '../envelope'
import type { FileRef, Picture } from '../files'

export interface HelpType {
  typeId: Id
  typeName: string
  typeImg: Picture
}

export interface HelpQuestion {
  questionId: Id
  typeId: Id
  questionName: string
  /** HTML, may be empty. */
  questionAnswer: string
}

export interface Agreement {
  agreementTitle: string
  /** HTML. */
  agreementInfo: string
}

/** 6 tender search, 3 collecting robot. */
export type HotWordType = 3 | 6

export interface HotWord {
  wordId: Id
  searchWord: string
  /** "hot" for a popular question. */
  questionTag: string
}

export interface Community {
  associationName: string
  associationImage: Picture
  associationQrcode: Picture
}

export interface CalendarDay {
  holidayName: string
  /** 1 day off, 2 make-up working day; absent on an ordinary day. */
  holidayType?: number
  /** Solar term. */
  term: string
  /** Day of the lunar calendar. */
  chineseDay: string
}

export interface ClientVersion {
  vsCode: string
  /** Release notes, HTML. */
  vsDesc: string
  vsFileJsnary: FileRef[]
}

/** `updateStatus` 1 forced, 2 optional, 0 none. */
export interface VersionReply {
  updateStatus: 0 | 1 | 2
  vsInf: ClientVersion
}

export interface ContentServices {
  '/lh-comp/pws/cmsctr/search/do_cms_help_type_search': { request: Paging, reply: Listing<HelpType> }
  '/lh-comp/pws/cmsctr/search/do_get_help_question_list': {
    request: Paging & { typeId?: Id, searchContent?: string }
    reply: Listing<HelpQuestion>
  }
  '/lh-comp/pws/cmsctr/search/agreement_detail': { request: { agreementCode: string }, reply: Agreement }
  '/lh-comp/pws/cmsctr/search/do_cms_hot_search_list': { request: Paging & { wordType: HotWordType }, reply: Listing<HotWord> }
  '/lh-comp/uws/cmsctr/search/do_cms_association_list': { request: { isMain?: 0 | 1 }, reply: Listing<Community> }
  /** Months as "YYYY-MM"; the reply names its days in full. */
  '/lh-comp/pws/sysctr/calendar/list/month': { request: { startDate: string, endDate: string }, reply: Record<Day, CalendarDay> }
  '/lh-comp/pws/sysctr/appclt_vs/do_last_version_sync': { request: Nothing, reply: VersionReply }
}
