/*
 * Lists the associations of a company and carries the requests about them through to a decision. A
 * link is stored once, with a from side and a to side, so each reader has to look at both. Asking
 * to end a link only files a waiting request; the link goes when an administrator of the company
 * asked agrees. The handlers check membership and state first, write afterwards, and log last.
 */
import type { AssociationServices } from '@/contract/companies/associations'
import { found, refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers } from '../engine/gateway'
import { contains, equals, newestFirst } from '../engine/lists'
import { number } from '../engine/read'
import type { Service } from '../service'
import { logOperation } from './operation-log'
import { nameIn } from './people'
import type { OrgLink } from './records'
import { administratorOf, memberOf } from './viewer'

export const associations: Handlers<keyof AssociationServices> = {
  '/lh-comp/uws/ent_rbac/join/list': (call) => {
    const { request } = call
    const { entId } = memberOf(call)
    return linksOf(call, entId).map((link) => {
      const { entJoinId, fromEntId, toEntId, fromShares, toShares } = link
      // The row is told from the caller's side: joinType 1 means their company is the from side.
      // dept holds what their own company shares and logTime1 what the partner shares, so the two
      // swap with the direction.
      return fromEntId === entId
        ? { entJoinId, entId: toEntId, entName: companyName(call, toEntId), joinType: 1 as const, dept: fromShares, logTime1: toShares }
        : { entJoinId, entId: fromEntId, entName: companyName(call, fromEntId), joinType: 2 as const, dept: toShares, logTime1: fromShares }
    }).filter(row => equals(row.joinType, request.status) && contains(row.entName, request.nickName))
  },

  '/lh-comp/uws/ent_rbac/join/apply/list': (call) => {
    const { request, store } = call
    const { entId } = memberOf(call)
    // Three cases: no readable number lists both directions, 1 the requests this company sent, and
    // another number those it received.
    const startedHere = number(request.joinType) === undefined ? undefined : number(request.joinType) === 1
    // The status searched for is one above the stored one: 1 finds waiting requests, which are
    // stored as 0.
    const rows = store.orgRequests.filter(({ fromEntId, toEntId, applyType, authStatus }) =>
      (startedHere === undefined ? fromEntId === entId || toEntId === entId : (startedHere ? fromEntId : toEntId) === entId)
      && equals(applyType, request.applyType) && equals(authStatus + 1, request.status))
    const list = newestFirst(rows, row => row.createTime).map((row) => {
      // The partner is whichever side isn't the caller's. The applicant, though, belongs to
      // fromEntId, so the name is looked up there.
      const other = row.fromEntId === entId ? row.toEntId : row.fromEntId
      return {
        applyId: row.applyId,
        entId: other,
        entName: companyName(call, other),
        applyRealName: nameIn(call, row.fromEntId, row.applyUserId),
        applyUserId: row.applyUserId,
        auditUserId: row.auditUserId,
        createTime: row.createTime,
        authStatus: row.authStatus,
        authStatusName: row.authStatus,
      }
    })
    // The partner's name is not part of the stored request, so this filter has to wait until the
    // rows are built.
    return { list: list.filter(row => contains(row.entName, request.nickName)) }
  },

  '/lh-comp/uws/ent_rbac/join/cancel/apply': (call) => {
    const { store, clock, nextId } = call
    const member = administratorOf(call)
    const { entId: toEntId } = found(store.companies.get(call.request.entId))
    const ofBoth = between(member.entId, toEntId)
    // Called only for its refusal: without a link there is nothing to end.
    found(store.orgLinks.find(ofBoth))
    // ofBoth ignores direction, so a waiting request from either company blocks a second one. A
    // decided request doesn't.
    if (store.orgRequests.find(row => ofBoth(row) && row.applyType === 2 && row.authStatus === 0)) return refuse('解除关联的申请正在等待处理')
    store.orgRequests.put({
      applyId: nextId(), fromEntId: member.entId, toEntId, applyType: 2, applyUserId: call.viewer.userId, authStatus: 0, createTime: clock.text(),
    })
    logOperation(call, member, `申请与${companyName(call, toEntId)}解除关联`)
  },

  '/lh-comp/uws/ent_rbac/join/apply/dispose': (call) => {
    const { store, nextId, request } = call
    const member = administratorOf(call)
    const asked = store.orgRequests.get(request.applyId)
    // Only the company asked may decide. For others the condition gives false, which is answered
    // like an unknown id.
    const { applyId, fromEntId, toEntId, applyType } = found(asked?.toEntId === member.entId && asked)
    if (asked?.authStatus !== 0) return refuse('该申请已处理')
    // 2 agrees and is stored as authStatus 1; 3 refuses and is stored as 2. Another value is
    // refused before anything is written.
    const agreed = decision(request.status) === 2
    store.orgRequests.patch(applyId, { authStatus: agreed ? 1 : 2, auditUserId: call.viewer.userId })
    // Looked up at the time of the decision, since the link may have come or gone while the
    // request waited. Agreeing then neither makes a second link nor removes a missing one.
    const linked = store.orgLinks.find(between(fromEntId, toEntId))
    if (agreed && applyType === 1 && !linked)
      store.orgLinks.put({ entJoinId: nextId(), fromEntId, toEntId, fromShares: '', toShares: '' })
    if (agreed && applyType === 2 && linked) store.orgLinks.remove(linked.entJoinId)
    logOperation(call, member, `${agreed ? '同意' : '拒绝'}了${companyName(call, fromEntId)}的${applyType === 1 ? '关联' : '解除关联'}申请`)
  },
}

/**
 * Links and requests both have these two fields, so between can search either table.
 */
type Sides = { fromEntId: number, toEntId: number }

export function linksOf({ store }: Service, entId: number): Stored<OrgLink>[] {
  return store.orgLinks.filter(link => link.fromEntId === entId || link.toEntId === entId)
}

/**
 * Makes a test for filter or find: between(5, 9) accepts a row from 5 to 9 and one from 9 to 5.
 */
const between = (one: number, other: number) => ({ fromEntId, toEntId }: Sides) =>
  (fromEntId === one && toEntId === other) || (fromEntId === other && toEntId === one)

/** 2 agrees, 3 refuses. */
export function decision(value: unknown): 2 | 3 {
  const read = number(value)
  return read === 2 || read === 3 ? read : refuse('请选择同意或拒绝')
}

function companyName({ store }: Service, entId: number): string {
  return store.companies.get(entId)?.enterpriseName ?? ''
}
