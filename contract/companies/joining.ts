import type { DateTime, Id, Listing, Nothing, Paged, Paging } from '../envelope'
import type { HeadImage } from '../files'

/** Joining by name gives `entId`, by an invitation `inviteCode`. */
export interface JoinApplication {
  entId?: Id
  inviteCode?: string
  realName: string
  applyRemark?: string
}

export interface OwnJoinApplication {
  entName: string
  /** 1 waiting, 2 agreed, 3 refused. */
  stepStatus: 1 | 2 | 3
  mainUserName: string
  legalFullName: string
}

export interface JoinRequestFilter {
  entId?: Id
  /** 1 waiting, 2 agreed. */
  stepStatus: 1 | 2
  realName?: string
}

export interface JoinRequestRow {
  userId: Id
  nickName: string
  userImg: HeadImage
  bindPhone: string
  applyRemark: string
  /** For an agreed request, the time of joining. */
  createTime: DateTime
  inviteNickName?: string
  inviteUserImg: HeadImage
  auditUserName?: string
  auditUserHeadImg: HeadImage
  /** 1 came by an invitation, 2 applied. */
  dataType: 1 | 2
  deptId?: Id
}

export interface JoiningServices {
  '/lh-comp/uws/ent_rbac/ent/join/apply': { request: JoinApplication, reply: Nothing }
  '/lh-comp/uws/ent_rbac/ent/apply/list': { request: Nothing, reply: Listing<OwnJoinApplication> }
  /** The invitation's code; to type it by hand, what follows its ":" is enough. */
  '/lh-comp/uws/ent_rbac/ent/user/mgr/code/generator': {
    request: { entId?: Id, expireSecond: number, expireStatus: 2 }
    reply: string
  }
  '/lh-comp/uws/ent_rbac/ent/user/mgr/invite/list': { request: Paging & JoinRequestFilter, reply: Paged<JoinRequestRow> }
  '/lh-comp/uws/ent_rbac/ent/user/mgr/apply/dispose': {
    request: { entId?: Id, status: 2 | 3, userIdList: Id[] }
    reply: Nothing
  }
}
