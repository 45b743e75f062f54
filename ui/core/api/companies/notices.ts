/*
 * Notices from both sides: the company lists, opens, saves and sends them, while a user lists and
 * opens those received.
 */
import { post } from '../../request/post'

export const enterpriseNoticeList = post('/lh-comp/uws/ent/notice/list')
export const noticeDetail = post('/lh-comp/uws/ent/notice/detail')
export const enterpriseNoticeChange = post('/lh-comp/uws/ent/notice/save')
export const noticeSend = post('/lh-comp/uws/ent/notice/send')

/** Notices that the user has received. */
export const userNoticeList = post('/lh-comp/uws/ent/notice/user_notice_list')
/**
 * A path of its own, apart from the company's `noticeDetail`.
 */
export const noticeUserDetail = post('/lh-comp/uws/ent/notice/user_notice_detail')
