/*
 * Types the requests and replies of the message centre by path. Messages come in pages, unread
 * counts per kind, and the switches are read and saved in separate calls. For a message of the
 * kind "act", `msgBsiId` supplies the `actId` with which the activity's title and HTML body are
 * fetched.
 */
import type { DateTime, Id, Listing, Nothing, Paged, Paging } from '../envelope'
import type { Picture } from '../files'

export type MessageKind = 'sys' | 'serv' | 'act' | 'team'

export interface Message {
  rcdId: Id
  srcType: MessageKind
  msgTitle: string
  /** HTML. */
  msgCtt: string
  /** The activity's id in a message of the type "act". */
  msgBsiId: Id | null
  /**
   * Can be absent or null, so a check against undefined alone lets null through.
   */
  headImg?: Picture | null
  dataCtimeStr?: DateTime | null
}

export interface MessageQuery extends Paging {
  srcType?: MessageKind
  hasMsgCtt?: boolean
  msgTitle?: string
  createTimeStart?: string
  createTimeEnd?: string
}

export interface UnreadCount {
  srcType: MessageKind
  unReadCnt: number
}

/** 1 on, 2 off. */
export type Switch = 1 | 2

/**
 * The get call replies with all five switches, while the save call takes a `Partial`, so one
 * switch can be sent by itself.
 */
export interface MessageSwitches {
  srcTypeAllStatus: Switch
  srcTypeSysStatus: Switch
  srcTypeServStatus: Switch
  srcTypeActStatus: Switch
  srcTypeTeamStatus: Switch
}

export interface Activity {
  actTitle: string
  /** HTML. */
  actBody: string
}

export interface MessageServices {
  '/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_rcd_query': { request: MessageQuery, reply: Paged<Message> }
  '/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_srctype_statistics_query': { request: Nothing, reply: Listing<UnreadCount> }
  '/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_mark_read': { request: { markType: 2 }, reply: Nothing }
  '/lh-comp/uws/msgctr/user_msg_cfg/do_user_msg_cfg_get': { request: Nothing, reply: MessageSwitches }
  '/lh-comp/uws/msgctr/user_msg_cfg/do_user_msg_cfg_save': { request: Partial<MessageSwitches>, reply: Nothing }
  '/lh-comp/uws/actask/info/detail': { request: { actId: Id }, reply: Activity }
}
