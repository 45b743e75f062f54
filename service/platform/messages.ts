/*
 * Stores messages for users and lets them read, count and mute them. `sendMessage` looks at the
 * receiver's switches before it stores anything, so a change of switches affects later messages
 * and leaves the stored ones alone. The handlers work on the viewer's own messages and switches,
 * except the last, which shows the text of an activity.
 */
import type { MessageKind, MessageServices, MessageSwitches, Switch } from '@/contract/platform/messages'
import { found } from '../engine/answers'
import type { Handlers } from '../engine/gateway'
import { contains, equals, newestFirst, page, within } from '../engine/lists'
import { number } from '../engine/read'
import type { Service } from '../service'
import type { MessageRecord } from './records'

/**
 * The keys also decide which kinds the unread statistics list, and in which order.
 */
const switchOf = { sys: 'srcTypeSysStatus', serv: 'srcTypeServStatus', act: 'srcTypeActStatus', team: 'srcTypeTeamStatus' } as const
/**
 * 1 is on, 2 is off. These apply until a user saves switches of their own.
 */
const allOn: MessageSwitches = { srcTypeAllStatus: 1, srcTypeSysStatus: 1, srcTypeServStatus: 1, srcTypeActStatus: 1, srcTypeTeamStatus: 1 }

/** Tells the user something, unless that kind of message is switched off. */
export function sendMessage(
  { store, clock, nextId }: Service,
  userId: number,
  message: Pick<MessageRecord, 'srcType' | 'msgTitle' | 'msgCtt' | 'msgBsiId'>,
): void {
  const switches = store.messageSwitches.get(userId)?.switches ?? allOn
  // The switch for all kinds overrules the single ones. A muted message isn't stored, so it
  // doesn't turn up when the switch is turned on again.
  if (switches.srcTypeAllStatus === 2 || switches[switchOf[message.srcType]] === 2) return
  store.messages.put({ ...message, rcdId: nextId(), userId, time: clock.text(), read: false })
}

export const messages: Handlers<keyof MessageServices> = {
  '/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_rcd_query': ({ request, store, viewer }) => {
    const mine = store.messages.filter(message => message.userId === viewer.userId
      && equals(message.srcType, request.srcType)
      && contains(message.msgTitle, request.msgTitle)
      && within(message.time, request.createTimeStart, request.createTimeEnd))
    return page(newestFirst(mine, message => message.time), request, ({ rcdId, srcType, msgTitle, msgCtt, msgBsiId, time }) =>
      ({ rcdId, srcType, msgTitle, msgCtt, msgBsiId: msgBsiId ?? null, headImg: {}, dataCtimeStr: time }))
  },

  '/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_srctype_statistics_query': ({ store, viewer }) => {
    const unread = store.messages.filter(message => message.userId === viewer.userId && !message.read)
    // Starting from the kinds and not from the messages lists a kind without unread messages too,
    // with 0.
    const kinds = Object.keys(switchOf) as MessageKind[]
    return { list: kinds.map(srcType => ({ srcType, unReadCnt: unread.filter(message => message.srcType === srcType).length })) }
  },

  '/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_mark_read': ({ store, viewer }) => {
    // Covers every kind of message, whatever the request says.
    for (const { rcdId } of store.messages.filter(message => message.userId === viewer.userId && !message.read))
      store.messages.patch(rcdId, { read: true })
  },

  '/lh-comp/uws/msgctr/user_msg_cfg/do_user_msg_cfg_get': ({ store, viewer }) =>
    store.messageSwitches.get(viewer.userId)?.switches ?? allOn,

  '/lh-comp/uws/msgctr/user_msg_cfg/do_user_msg_cfg_save': ({ request, store, viewer }) => {
    const { userId } = viewer
    // Spreading makes a new object, so the loop below changes neither `allOn` nor the stored
    // switches.
    const switches = { ...allOn, ...store.messageSwitches.get(userId)?.switches }
    // A switch that is missing from the request or has an invalid value stays as it was. Fields
    // that aren't switches are never read.
    for (const name of Object.keys(allOn) as (keyof MessageSwitches)[]) switches[name] = asSwitch(request[name]) ?? switches[name]
    store.messageSwitches.put({ userId, switches })
  },

  '/lh-comp/uws/actask/info/detail': ({ request, store }) => {
    const { actTitle, actBody } = found(store.activities.get(request.actId))
    return { actTitle, actBody }
  },
}

/**
 * Undefined tells the caller to keep the switch's present value.
 */
function asSwitch(value: unknown): Switch | undefined {
  const read = number(value)
  return read === 1 || read === 2 ? read : undefined
}
