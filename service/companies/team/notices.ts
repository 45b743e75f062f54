/*
 * Administrators write, schedule, send and withdraw the notices of their company, and members list
 * and open the ones sent to them. Both sides read through noticesOf, which sends what has fallen
 * due before it answers, so a status is never judged while out of date. A notice starts as a draft
 * in write; send then turns its recipients, who may be departments, into a list of receivers. That
 * list stays as it was on sending, whoever joins or leaves a department later. show makes the
 * answers out of the records.
 */
import type { OrgTreeNode } from '@/contract/companies/departments'
import type { NoticeServices, NoticeStatus, NoticeText } from '@/contract/companies/notices'
import { found, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers, Incoming, SignedIn } from '../../engine/gateway'
import { newestFirst } from '../../engine/lists'
import { dateTime, id, ids, number, required, text } from '../../engine/read'
import { sendMessage } from '../../platform/messages'
import { storeUpload } from '../../platform/uploads'
import type { Service } from '../../service'
import { logOperation } from '../operation-log'
import type { NoticeRecord } from '../records'
import { administratorOf, memberOf } from '../viewer'
import { activeMembers, departmentNode, memberNode, rootOf } from './departments'

type Notice = Stored<NoticeRecord>
type Writing = SignedIn & { request: Incoming<NoticeText> }

/**
 * The order counts: the send handler refuses every status above SCHEDULED, so a new status needs a
 * number that fits this.
 */
const DRAFT = 1, SCHEDULED = 2, SENT = 3, WITHDRAWN = 4
const statusNames: Record<NoticeStatus, string> = { 1: '草稿', 2: '待发送', 3: '已发送', 4: '已撤回' }

export const notices: Handlers<keyof NoticeServices> = {
  '/lh-comp/uws/ent/notice/list': (call) => {
    const { entId } = administratorOf(call, call.request.entId)
    // A status that reads as 0 or nothing is no filter: notices of every status are listed.
    const status = number(call.request.noticeStatus)
    return { list: noticesOf(call, entId).filter(notice => !status || notice.noticeStatus === status).map(notice => show(call, notice)) }
  },

  '/lh-comp/uws/ent/notice/user_notice_list': (call) => {
    const { entId } = memberOf(call, call.request.entId)
    const { userId } = call.viewer
    // A withdrawn notice drops out here by its status, though its receivers stay recorded.
    const received = noticesOf(call, entId, 'sendTime').filter(notice => notice.noticeStatus === SENT && notice.receivers.includes(userId))
    return { list: received.map(notice => ({ ...show(call, notice), readStatus: notice.readers.includes(userId) ? 1 : 0 })) }
  },

  '/lh-comp/uws/ent/notice/detail': openNotice,
  '/lh-comp/uws/ent/notice/user_notice_detail': openNotice,

  '/lh-comp/uws/ent/notice/save': (call) => {
    const { request, store } = call
    const writer = administratorOf(call)
    // noticeIn sends due notices first. One whose time has just passed is therefore seen here as
    // sent, and can't be rescheduled any more.
    const stored = id(request.entNoticeId) ? noticeIn(call, writer.entId, request.entNoticeId) : undefined
    const status = number(request.noticeStatus)
    // A new notice passes, as it has no status yet. The callers rely on refuse to throw: they go
    // on to change the store without looking at a result.
    const mustBe = (...states: NoticeStatus[]) => {
      if (stored && !states.includes(stored.noticeStatus)) refuse(`该公告${statusNames[stored.noticeStatus]}，不能进行此操作`)
    }

    // Deletion is looked for first, so it wins over whatever noticeStatus the same request
    // carries.
    if (stored && text(request.dataStatus) === '0') {
      mustBe(DRAFT)
      store.notices.remove(stored.entNoticeId)
      logOperation(call, writer, `删除了公告草稿「${stored.noticeTitle}」`)
    } else if (stored && status === WITHDRAWN) {
      mustBe(SENT)
      store.notices.patch(stored.entNoticeId, { noticeStatus: WITHDRAWN })
      logOperation(call, writer, `撤回了公告「${stored.noticeTitle}」`)
    } else if (stored?.noticeStatus === SCHEDULED && request.noticeTitle === undefined) {
      // Without a title only the timing changes; text and recipients stay. Status 1 makes the
      // notice a draft and clears its time, while any other status but 4, handled above, needs a
      // new time and leaves it scheduled.
      const change = status === DRAFT ? { noticeStatus: DRAFT, sendTime: undefined } as const : { sendTime: timeAhead(call, request.sendTime) }
      store.notices.patch(stored.entNoticeId, change)
      logOperation(call, writer, `${status === DRAFT ? '取消' : '修改'}了公告「${stored.noticeTitle}」的${status === DRAFT ? '定时发送' : '发送时间'}`)
    } else {
      // A scheduled notice that is saved with its text becomes a draft again, since write clears
      // its time. It has to be scheduled anew.
      mustBe(DRAFT, SCHEDULED)
      const { noticeTitle } = write(call, writer.entId, stored)
      logOperation(call, writer, `保存了公告草稿「${noticeTitle}」`)
    }
  },

  '/lh-comp/uws/ent/notice/send': (call) => {
    const { request, store, clock, viewer } = call
    const writer = administratorOf(call, request.entId)
    const stored = id(request.entNoticeId) ? noticeIn(call, writer.entId, request.entNoticeId) : undefined
    if (stored && stored.noticeStatus > SCHEDULED) return refuse(`该公告${statusNames[stored.noticeStatus]}，不能再次发送`)
    const type = number(request.type)
    const recipients = recipientsOf(call, writer.entId)
    // This holds for a preview too, although the recipients it names aren't stored.
    if (!recipients.length) return refuse('收件人不能为空')
    // Checked before write runs, so that a missing or past time leaves the stored notice as it
    // was.
    const sendTime = type === 2 ? timeAhead(call, request.sendTime) : undefined
    // A preview goes to its writer alone, and says nothing about whom the notice is meant for.
    const notice = write(call, writer.entId, stored, type === 1 ? stored?.recipients ?? [] : recipients)
    const { entNoticeId, noticeTitle, noticeContent } = notice

    // By now write has left a draft. Type 3 works out the receivers at once. Type 2 sets only
    // status and time, and noticesOf works them out when the notice is due. A preview stays a
    // draft.
    if (type === 3) send(call, notice, clock.text())
    else if (type === 2) store.notices.patch(entNoticeId, { noticeStatus: SCHEDULED, sendTime })
    else sendMessage(call, viewer.userId, { srcType: 'sys', msgTitle: noticeTitle, msgCtt: noticeContent })
    logOperation(call, writer, `${type === 3 ? '发送' : type === 2 ? '定时发送' : '预览'}了公告「${noticeTitle}」`)
  },

  '/lh-comp/admws/news/info/news_info_img_batch_upload': storeUpload,
}

/** Opens a notice for its receivers, who have then read it, and for administrators. */
function openNotice(call: SignedIn & { request: { entNoticeId?: unknown } }) {
  const { store, viewer: { userId }, request } = call
  const { entId, roleCode } = memberOf(call)
  const notice = noticeIn(call, entId, request.entNoticeId)
  const received = notice.noticeStatus === SENT && notice.receivers.includes(userId)
  found(received || roleCode !== '1000')
  // Each reader is entered once. An administrator who isn't among the receivers leaves no trace
  // here.
  if (received && !notice.readers.includes(userId)) store.notices.patch(notice.entNoticeId, { readers: [...notice.readers, userId] })
  const { noticeTitle, noticeContent, noticeTgtDeptList } = show(call, notice)
  return { noticeTitle, noticeContent, noticeTgtDeptList }
}

/** Newest first. Scheduled notices that are due are sent only now, when somebody asks: nobody could have seen them before. */
function noticesOf(service: Service, entId: number, time: 'createTime' | 'sendTime' = 'createTime'): Notice[] {
  const { store, clock } = service
  // Times are compared as text, here and in timeAhead, so clock.text() must give a format that
  // sorts by time.
  const now = clock.text()
  for (const notice of store.notices.filter(each => each.entId === entId && each.noticeStatus === SCHEDULED))
    if (notice.sendTime && notice.sendTime <= now) send(service, notice, notice.sendTime)
  // Filtered anew, so that the notices just sent appear with their new status. They keep the
  // planned time: one due at 10:00 and first asked for at 12:00 shows 10:00, but goes to those who
  // are members at 12:00.
  return newestFirst(store.notices.filter(notice => notice.entId === entId), notice => notice[time])
}

/**
 * Looks among the notices of this company only, so the id of another company's notice counts as
 * not found.
 */
function noticeIn(service: Service, entId: number, entNoticeId: unknown): Notice {
  return found(noticesOf(service, entId).find(notice => String(notice.entNoticeId) === id(entNoticeId)))
}

function send(service: Service, notice: Notice, sendTime: string) {
  const receivers = receiversOf(service, notice.entId, notice.recipients)
  service.store.notices.patch(notice.entNoticeId, { noticeStatus: SENT, sendTime, receivers, readers: [] })
}

/** A department stands for everybody in it and below it. */
export function receiversOf(service: Service, entId: number, recipients: readonly number[]): number[] {
  const root = rootOf(service, entId).deptId
  // Climbs from a department to its parents until one is chosen or none is left. With 5 below 2
  // and recipients [2], chosen(5) fails on 5 itself, goes on to 2 and is true.
  const chosen = (deptId: number | undefined): boolean =>
    !!deptId && (recipients.includes(deptId) || chosen(service.store.departments.get(deptId)?.parentId))
  // Department and user ids share one list, so the two kinds must not overlap. A member without a
  // department counts as in the root. Somebody chosen both by name and by department is listed
  // once.
  return activeMembers(service, entId).filter(({ userId, deptId }) => recipients.includes(userId) || chosen(deptId ?? root)).map(({ userId }) => userId)
}

/** Keeps the text as a draft, in the place of the stored notice if there is one. */
function write(call: Writing, entId: number, stored?: Notice, recipients = recipientsOf(call, entId)): Notice {
  const { request, store, clock, nextId, viewer: { userId } } = call
  // The order of the spread matters: a stored notice keeps its id and createTime, while everything
  // below it is replaced. The last writer becomes its userId.
  return store.notices.put({
    entNoticeId: nextId(), createTime: clock.text(),
    ...stored,
    entId, userId,
    noticeTitle: required(request.noticeTitle, '公告标题', 100),
    noticeContent: required(request.noticeContent, '公告内容', 1_000_000),
    recipients,
    noticeStatus: DRAFT, sendTime: undefined, receivers: [], readers: [],
  })
}

/** Those of the chosen departments and people that the company still has. */
function recipientsOf(call: Writing, entId: number): number[] {
  const known = [
    ...call.store.departments.filter(department => department.entId === entId).map(department => department.deptId),
    ...activeMembers(call, entId).map(member => member.userId),
  ]
  // Unknown ids are dropped without a message. A draft may thus be saved with no recipients, but
  // not sent.
  return ids(call.request.noticeTgtUserIds).map(Number).filter(recipient => known.includes(recipient))
}

function timeAhead({ clock }: Service, value: unknown): string {
  const time = dateTime(value) || refuse('请选择时间')
  return time > clock.text() ? time : refuse('定时发送时间必须晚于当前时间')
}

function show(service: Service, notice: Notice) {
  const { entNoticeId, entId, noticeTitle, noticeContent, noticeStatus, sendTime, createTime, recipients } = notice
  const people = activeMembers(service, entId)
  // Recipients who have left, or whose department is gone, are skipped in the answer while the
  // record still holds their ids.
  const nodes = recipients.flatMap((recipient): OrgTreeNode[] => {
    const department = service.store.departments.get(recipient)
    const member = people.find(each => each.userId === recipient)
    return department ? [departmentNode(department)] : member ? [memberNode(service, member)] : []
  })
  return {
    entNoticeId, noticeTitle, noticeContent, noticeStatus, sendTime, createTime,
    noticeStatusName: statusNames[noticeStatus],
    noticeTgtUserNames: nodes.map(node => node.label).join('、'),
    noticeTgtDeptList: nodes,
  }
}
