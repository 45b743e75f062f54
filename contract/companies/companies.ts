import type { Id, Listing, Nothing } from '../envelope'
import type { Picture } from '../files'

/** 0 not certified, 1 certified, 2 under review. */
export type CompanyStatus = 0 | 1 | 2

/** null never submitted, 0 under review, 1 passed, 2 refused. */
export type CertificationStep = null | 0 | 1 | 2

/** A company as one of its members sees it. */
export interface CompanyBinding {
  entId: Id
  enterpriseName: string
  /** The text whose first letters are shown where the company has no picture. */
  entNameStr: string
  entHeadImg: Picture
  entDesc: string
  entStatus: CompanyStatus
  needReplenishment: boolean
  realName: string
  roleName: string
  auditStepStatus: CertificationStep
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

export interface NewCompany {
  enterpriseName: string
  entEmail?: string
  entPhone?: string
  entDesc?: string
}

/** A certified company, found by its full name. */
export interface FoundCompany {
  entId: Id
  entName: string
  mainUserName: string
  legalFullName: string
}

export interface OwnCompanyServices {
  '/lh-comp/uws/ent_rbac/ent/bind/detail': { request: Nothing, reply: CompanyBinding[] | null }
  '/lh-comp/uws/ent_rbac/ent/default/bind/update': { request: { entId: Id }, reply: { roleList: Role[] } }
  '/lh-comp/uws/ent_rbac/ent/default/user/role': { request: Nothing, reply: UserRoles }
  '/lh-comp/uws/ent_rbac/ent/create': { request: NewCompany, reply: Nothing }
  '/lh-comp/uws/ent/entau_search/do_query': { request: { entName: string }, reply: Listing<FoundCompany> }
}

export interface Role {
  roleId: Id
  roleCode: string
  roleName: string
}
