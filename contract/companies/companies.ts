import type { Id, Nothing } from '../envelope'
import type { Picture } from '../files'

/** A company as one of its members sees it. */
export interface CompanyBinding {
  entId: Id
  enterpriseName: string
  entNameStr: string
  entHeadImg: Picture
  entDesc: string
  /** 0 not certified, 1 certified, 2 under review. */
  entStatus: number
  needReplenishment: boolean
  realName: string
  roleName: string
  /** null never submitted, 0 under review, 1 passed, 2 refused. */
  auditStepStatus: number | null
  /** 1 on the current company. */
  dftStatus: 0 | 1
}

export interface UserRoles {
  /** "0" creator, "root" super administrator, "1000" member. */
  roleCode?: string
  bidRoleCode?: string
  bidRoleName?: string
  userGroupList: { groupId: Id, groupName: string }[]
}

export interface CompanyRecordServices {
  '/lh-comp/uws/ent_rbac/ent/bind/detail': { request: Nothing, reply: CompanyBinding[] }
  '/lh-comp/uws/ent_rbac/ent/default/user/role': { request: Nothing, reply: UserRoles }
}
