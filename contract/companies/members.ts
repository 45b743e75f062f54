import type { DateTime, Id, Nothing, Paged, Paging } from '../envelope'
import type { HeadImage } from '../files'
import type { Role } from './companies'

export interface MemberRow {
  /** The person's id in this company; in another company the same person has another one. */
  entUserId: Id
  /** Absent until the person has signed in. */
  userId?: Id
  realName: string
  nickName: string
  headImg: HeadImage
  bindPhone: string
  bindEmail: string
  position: string
  deptList: { deptId: Id, deptName: string }[]
  deptName: string
  /** The same as `deptName`. */
  dept: string
  /** A member has exactly one role. */
  roleList: Role[]
  bidRoleCode?: string
  inviter?: { realName: string, headImg: HeadImage }
  /** 1 normal, 4 not joined yet, 5 not activated. */
  jobStepStatus: 1 | 4 | 5
  createTime: DateTime
  /** When the member last did something in this company. */
  optTime: DateTime
  updateTime: DateTime
  logTime: DateTime
}

export interface MemberFilter {
  entId?: Id
  /** The root department means everybody. */
  deptId?: Id
  userStatus?: Id
  realName?: string
}

export interface NewMember {
  realName: string
  deptId?: Id
  bindPhone: string
  bindEmail?: string
  position?: string
}

export interface MemberChange {
  entUserId: Id
  /** All departments that the member is to have. */
  deptList?: Id[]
  deptId?: Id
  realName?: string
  bindEmail?: string
  position?: string
}

/** What a member would leave behind: projects, bid groups, the headship of a department. */
export interface RemovalPreview {
  hasInst: boolean
  hasGroup: boolean
  hasDept: boolean
}

/** The members who take over the projects, the bid groups and the headship; "" where there is nothing to take over. */
export interface MemberRemoval {
  entUserId: Id
  instUserId?: Id
  groupUserId?: Id
  deptUserId?: Id
}

export interface MemberServices {
  '/lh-comp/uws/ent_rbac/ent/user/mgr/list': { request: Paging & MemberFilter, reply: Paged<MemberRow> }
  '/lh-comp/uws/ent_rbac/ent/user/mgr/invite': { request: NewMember, reply: Nothing }
  '/lh-comp/uws/ent_rbac/ent/user/mgr/edit': { request: MemberChange, reply: Nothing }
  '/lh-comp/uws/ent_rbac/ent/user/mgr/delete/preview': { request: { entUserId: Id }, reply: RemovalPreview }
  '/lh-comp/uws/ent_rbac/ent/user/mgr/delete': { request: MemberRemoval, reply: Nothing }
  /** Members who have not joined or not activated their account. */
  '/lh-comp/uws/ent_rbac/get_expir_user_list': { request: Paging, reply: Paged<MemberRow> }
  '/lh-comp/uws/ent_rbac/group/user/change': { request: { addUserIdList: Id[], groupId: Id }, reply: Nothing }
}
