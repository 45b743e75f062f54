/*
 * Brings people into a company at their own request, by an invitation code or by applying
 * directly, and lets administrators decide on the applications. A join request starts with
 * `stepStatus` 1 for waiting and ends with 2 for agreed or 3 for refused. Every agreement passes
 * through `agree`, whether an administrator gives it or the company has its review turned off, and
 * there the person becomes a member.
 */
import { randomBytes } from 'node:crypto'
import type { JoiningServices } from '@/contract/companies/joining'
import { headImage } from '../../accounts/users'
import { found, refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers } from '../../engine/gateway'
import { contains, equals, newestFirst, page } from '../../engine/lists'
import { id, ids, number, required, text } from '../../engine/read'
import type { Service } from '../../service'
import { decision } from '../associations'
import { introduce } from '../company'
import { logOperation } from '../operation-log'
import { memberIn, nameIn } from '../people'
import type { InviteCode, JoinRequest } from '../records'
import { administratorOf } from '../viewer'
import { joinCompany, takeKeptPlaces } from './membership'

export const joining: Handlers<keyof JoiningServices> = {
  '/lh-comp/uws/ent_rbac/ent/join/apply': (call) => {
    const { request, store, clock, nextId, viewer: { userId } } = call
    // A code that finds nothing ends the request; it does not fall back on the `entId` sent along.
    const invitation = id(request.inviteCode) ? found(invitationOf(call, request.inviteCode), '邀请码无效或已过期') : undefined
    const company = store.companies.get(invitation?.entId ?? request.entId)
    // An invitation opens the company it names, certified or not. Without one, the company must
    // have a `certifiedAt`.
    const { entId, entJoinReviewFlag } = found((invitation ?? company?.certifiedAt) ? company : undefined)
    if (memberIn(call, entId, userId)) return refuse('您已是该企业的成员')
    // Keeps one waiting request per person and company, which the count in the dispose handler
    // relies on. A refused request does not stop a new one.
    if (store.joinRequests.find(each => each.entId === entId && each.userId === userId && each.stepStatus === 1))
      return refuse('您的加入申请正在等待审核')
    const asked = store.joinRequests.put({
      applyId: nextId(), entId, userId, inviterUserId: invitation?.userId, stepStatus: 1, createTime: clock.text(),
      realName: required(request.realName, '姓名', 50),
      applyRemark: text(request.applyRemark, 500),
    })
    // With the review off, the request just stored is agreed to at once and has no `auditUserId`.
    if (entJoinReviewFlag === 2) agree(call, asked)
    else takeKeptPlaces(call, userId)
  },

  '/lh-comp/uws/ent_rbac/ent/apply/list': (call) => {
    const { store, viewer: { userId } } = call
    takeKeptPlaces(call, userId)
    // An agreed request is listed only while the person is still a member; waiting and refused
    // ones are listed regardless.
    const mine = store.joinRequests.filter(each => each.userId === userId && (each.stepStatus !== 2 || Boolean(memberIn(call, each.entId, userId))))
    return {
      list: newestFirst(mine, each => each.createTime)
        .map(({ entId, stepStatus }) => ({ ...introduce(call, store.companies.get(entId)!), stepStatus })),
    }
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/code/generator': (call) => {
    const { request, store, clock } = call
    const { entId, userId } = administratorOf(call, request.entId)
    // Expired codes are cleared only when a new one is made, which is why `invitationOf` checks
    // the end as well.
    store.inviteCodes.removeWhere(invitation => invitation.end <= clock.now())
    // Four random bytes give eight hex digits after the prefix. The end is in milliseconds, so an
    // `expireSecond` of 600 adds 600000 to the present time. A negative or missing value counts as
    // 0.
    return store.inviteCodes.put({
      code: `ent:${randomBytes(4).toString('hex')}`,
      entId, userId: userId!,
      end: clock.now() + Math.max(0, number(request.expireSecond) ?? 0) * 1000,
    }).code
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/invite/list': (call) => {
    const { request, store } = call
    const { entId } = administratorOf(call, request.entId)
    const rows = store.joinRequests.filter(each => each.entId === entId && each.stepStatus !== 3
      && equals(each.stepStatus, request.stepStatus) && contains(each.realName, request.realName))
    // The time of the decision, or that of the application while it waits. The rows are sorted by
    // it and also show it as their `createTime`.
    const decided = ({ createTime, auditTime }: Stored<JoinRequest>) => auditTime ?? createTime
    // `dataType` is 1 for people who came by an invitation and 2 for those who applied on their
    // own.
    return page(newestFirst(rows, decided), request, asked => ({
      userId: asked.userId,
      nickName: asked.realName,
      userImg: headImage(call, asked.userId),
      bindPhone: store.users.get(asked.userId)?.bindPhone ?? '',
      applyRemark: asked.applyRemark,
      createTime: decided(asked),
      inviteNickName: asked.inviterUserId && nameIn(call, entId, asked.inviterUserId) || undefined,
      inviteUserImg: headImage(call, asked.inviterUserId),
      auditUserName: asked.auditUserId && nameIn(call, entId, asked.auditUserId) || undefined,
      auditUserHeadImg: headImage(call, asked.auditUserId),
      dataType: asked.inviterUserId ? 1 : 2,
    }))
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/apply/dispose': (call) => {
    const { request, store, clock } = call
    const administrator = administratorOf(call, request.entId)
    const agreed = decision(request.status) === 2
    // The set drops repeated ids, which would otherwise make the count below too high. Its entries
    // are strings, hence the `String` around each `userId`.
    const applicants = new Set(ids(request.userIdList))
    const waiting = store.joinRequests.filter(each =>
      each.entId === administrator.entId && each.stepStatus === 1 && applicants.has(String(each.userId)))
    if (!waiting.length) return refuse('没有待处理的加入申请')
    // All or nothing: if three people are chosen and only two still wait, nobody is decided on.
    // The check therefore has to come before the first write.
    if (waiting.length < applicants.size) return refuse('部分申请已由其他管理员处理，本次操作未生效，请重新选择')
    for (const asked of waiting) {
      if (agreed) agree(call, asked, administrator.userId)
      else store.joinRequests.patch(asked.applyId, { stepStatus: 3, auditUserId: administrator.userId, auditTime: clock.text() })
    }
    logOperation(call, administrator, `${agreed ? '同意' : '拒绝'}了${waiting.map(asked => asked.realName).join('、')}的加入申请`)
  },
}

/**
 * Marks the request as agreed and makes the person a member, passing on the name they gave and who
 * invited them.
 */
function agree(service: Service, { applyId, entId, userId, realName, inviterUserId }: Stored<JoinRequest>, auditUserId?: number) {
  service.store.joinRequests.patch(applyId, { stepStatus: 2, auditUserId, auditTime: service.clock.text() })
  joinCompany(service, { entId, userId, realName, inviterUserId })
}

/** Finds an invitation by its whole text, or by the part after its ":" that people type by hand, in capitals, too. */
export function invitationOf({ store, clock }: Service, typed: unknown): Stored<InviteCode> | undefined {
  // Stored codes are in lower case, so typed text is brought to that form, with spaces removed
  // inside it too. "9F3A 01BC" becomes "9f3a01bc", which is then found as "ent:9f3a01bc". An
  // invitation whose end is exactly now has expired.
  const code = text(typed).replace(/\s/g, '').toLowerCase()
  const invitation = store.inviteCodes.get(code) ?? store.inviteCodes.get(`ent:${code}`)
  return invitation && invitation.end > clock.now() ? invitation : undefined
}
