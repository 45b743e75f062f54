import type { DateTime, Id, Listing, Nothing } from '../envelope'
import type { StoredFile, Upload } from '../files'
import type { OrgTreeNode } from './departments'

/** 1 draft, 2 scheduled, 3 sent, 4 withdrawn. */
export type NoticeStatus = 1 | 2 | 3 | 4

export interface CompanyNotice {
  entNoticeId: Id
  noticeTitle: string
  /** HTML */
  noticeContent: string
  noticeStatus: NoticeStatus
  noticeStatusName: string
  sendTime?: DateTime
  createTime: DateTime
  noticeTgtUserNames: string
  noticeTgtDeptList: OrgTreeNode[]
}

export interface ReceivedNotice extends CompanyNotice {
  /** 1 read. */
  readStatus: 0 | 1
}

export interface NoticeText {
  /** Members' user ids and departments' ids. */
  noticeTgtUserIds: Id[]
  noticeTitle: string
  noticeContent: string
}

/** Without `entNoticeId` a new draft. */
export interface NoticeChange extends Partial<NoticeText> {
  entNoticeId?: Id
  /** 0 deletes a draft. */
  dataStatus?: 0
  /** 4 withdraws a sent notice, 1 makes a scheduled one a draft again. */
  noticeStatus?: 1 | 4
  sendTime?: DateTime
}

export interface NoticeSending extends NoticeText {
  entId?: Id
  entNoticeId?: Id
  /** 1 shows the writer how it looks, 2 sends it at `sendTime`, 3 now. */
  type: 1 | 2 | 3
  sendTime?: DateTime
}

type NoticeDetail = Pick<CompanyNotice, 'noticeTitle' | 'noticeContent' | 'noticeTgtDeptList'>

export interface NoticeServices {
  '/lh-comp/uws/ent/notice/list': { request: { entId?: Id, noticeStatus: NoticeStatus }, reply: Listing<CompanyNotice> }
  '/lh-comp/uws/ent/notice/user_notice_list': { request: { entId?: Id }, reply: Listing<ReceivedNotice> }
  '/lh-comp/uws/ent/notice/detail': { request: { entNoticeId: Id }, reply: NoticeDetail }
  '/lh-comp/uws/ent/notice/user_notice_detail': { request: { entNoticeId: Id }, reply: NoticeDetail }
  '/lh-comp/uws/ent/notice/save': { request: NoticeChange, reply: Nothing }
  '/lh-comp/uws/ent/notice/send': { request: NoticeSending, reply: Nothing }
  /** Pictures in the text of a notice. */
  '/lh-comp/admws/news/info/news_info_img_batch_upload': { request: Upload, reply: StoredFile }
}
