import type { DateTime, Id, Listing, Nothing } from '../envelope'

/** Two companies that work together, seen from one of them. */
export interface OrgAssociation {
  entJoinId: Id
  /** The other company. */
  entId: Id
  entName: string
  /** 1 started by this side, 2 by the other. */
  joinType: 1 | 2
  /** The departments and members that this side shares; `logTime1` has those of the other side. */
  dept: string
  logTime1: string
}

export interface OrgRequest {
  applyId: Id
  /** The other company. */
  entId: Id
  entName: string
  applyRealName: string
  applyUserId: Id
  auditUserId?: Id
  createTime: DateTime
  /** 0 waiting, 1 agreed, 2 refused. `authStatusName` says the same: each of the two is shown in another table. */
  authStatus: 0 | 1 | 2
  authStatusName: 0 | 1 | 2
}

export interface OrgRequestFilter {
  /** 1 to begin an association, 2 to end it. */
  applyType: 1 | 2
  /** 1 started by this side; 0 or 2 by the other. */
  joinType?: 0 | 1 | 2
  /** 1 waiting, 2 agreed, 3 refused. */
  status?: Id
  nickName?: string
}

export interface AssociationServices {
  '/lh-comp/uws/ent_rbac/join/list': { request: { status?: Id, nickName?: string }, reply: OrgAssociation[] | null }
  '/lh-comp/uws/ent_rbac/join/apply/list': { request: OrgRequestFilter, reply: Listing<OrgRequest> }
  /** Files a request to end the association with that organisation. */
  '/lh-comp/uws/ent_rbac/join/cancel/apply': { request: { entId: Id }, reply: Nothing }
  /** 2 agrees, 3 refuses; only the side that was asked may decide. */
  '/lh-comp/uws/ent_rbac/join/apply/dispose': { request: { applyId: Id, status: 2 | 3 }, reply: Nothing }
}
