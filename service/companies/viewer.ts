import { Code, forbid, Refusal } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { SignedIn } from '../engine/gateway'
import { id } from '../engine/read'
import type { Member } from './records'

/**
 * The caller's membership in the company that the request names, else in the current one. Told that there
 * is none, the client returns to the personal edition.
 */
export function memberOf({ store, viewer }: SignedIn, entId?: unknown): Stored<Member> {
  const company = id(entId) || String(store.users.get(viewer.userId)?.currentEntId)
  const member = store.members.find(each => each.userId === viewer.userId && String(each.entId) === company)
  if (!member) throw new Refusal(Code.NO_MEMBER, '您不是该企业的成员')
  return member
}

export function administratorOf(call: SignedIn, entId?: unknown): Stored<Member> {
  const member = memberOf(call, entId)
  return member.roleCode === '1000' ? forbid() : member
}

export function creatorOf(call: SignedIn, entId?: unknown): Stored<Member> {
  const member = memberOf(call, entId)
  return member.roleCode === '0' ? member : forbid()
}
