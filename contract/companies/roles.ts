/*
 * Types the calls that list a company's roles, page through the people who hold one, and give or
 * take roles. Two groups of paths, under `ent_rbac` and under `bidflow/role`, share `Role` and
 * `RoleHolder`; only the second can rename a role.
 */
import type { DateTime, Id, Nothing, Paged, Paging } from '../envelope'
import type { HeadImage } from '../files'
import type { Role } from './companies'

/**
 * Carries `userId` but no `entUserId`, so a row can feed the bind and delete calls but not
 * `update/role`.
 */
export interface RoleHolder {
  userId: Id
  realName: string
  headImg: HeadImage
  deptName: string
  updateTime: DateTime
}

export interface RoleServices {
  '/lh-comp/uws/ent_rbac/ent/role/mgr/list': { request: Nothing, reply: Role[] }
  '/lh-comp/uws/ent_rbac/ent/role/mgr/user/list': {
    request: Paging & { roleId: Id, realName?: string }
    reply: Paged<RoleHolder>
  }
  '/lh-comp/uws/ent_rbac/bind_user_role': { request: { roleId: Id, userIdList: Id[] }, reply: Nothing }
  '/lh-comp/uws/ent_rbac/ent/user/mgr/update/role': {
    /**
     * Expects the per-company ids of `MemberRow.entUserId`, unlike the `userIdList` of the bind
     * calls.
     */
    request: { entId?: Id, targetRoleId: Id, entUserIdList: Id[] }
    reply: Nothing
  }
  /** A super administrator becomes a plain member again. */
  '/lh-comp/uws/ent_rbac/del_role_user': { request: { userId: Id }, reply: Nothing }

  /** The workbench roles, under the names that the company gave them. */
  '/lh-comp/uws/proj/bidflow/role/role_list': { request: Nothing, reply: Role[] }
  '/lh-comp/uws/proj/bidflow/role/user_role_list': {
    /**
     * Selects by `roleCode`, where the `ent_rbac` list selects by `roleId`.
     */
    request: Paging & { entId?: Id, roleCode: string, realName?: string }
    reply: Paged<RoleHolder>
  }
  '/lh-comp/uws/proj/bidflow/role/bind_user_role': { request: { roleId: Id, userIdList: Id[] }, reply: Nothing }
  '/lh-comp/uws/proj/bidflow/role/del_role_user': { request: { userIdList: Id[] }, reply: Nothing }
  '/lh-comp/uws/proj/bidflow/role/mdf_role_name': { request: { roleId: Id, roleName: string }, reply: Nothing }
}
